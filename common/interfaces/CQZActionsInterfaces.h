/*
 * Holds one global pointer for each service of the running player, so that records and actions can
 * call it without being handed it. The classes are only declared here, which keeps this header
 * light: code that calls a service must include that service's own header.
 */
#pragma once

class IBackButtonManager;
class IBannerAds;
class IBehaviorManager;
class IContentController;
class IFunctionsManager;
class IGraphicInteface;
class IImageReplacer;
class INotificationExecutor;
class IParentalGateManager;
class IParticlesSystemProvider;
class IPlatformDialogManager;
class IPopups;
class ITouchPointProvider;
class OperatorCalculatorInterface;

namespace WUX {
// Declared inside the namespace, because the same names outside it would be different types.
class RateUsInterface;
class ScriptExecutionInterface;
class VarsModificationScheduler;
}  // namespace WUX

// Where records and actions find the running player. Start-up fills it in and tests set what they need, so
// any of these may be null: log, and go on without.
struct CQZActionsInterfaces {
    // As inline statics these are defined here and shared by the whole program. They are null
    // before any other code runs, so an early reader finds null and not garbage. The pointers own
    // nothing: a service that is destroyed has to be taken out of its field first, or a test for
    // null would let a dangling pointer through.
    static inline INotificationExecutor* ms_pExecutor = nullptr;
    static inline IContentController* ms_pContentController = nullptr;
    static inline ITouchPointProvider* ms_pTouchPointProvider = nullptr;
    static inline IParticlesSystemProvider* ms_pParticlesSystemProvider = nullptr;
    static inline OperatorCalculatorInterface* ms_pOperatorCalculator = nullptr;
    static inline IGraphicInteface* ms_pGraphicInteface = nullptr;
    static inline IImageReplacer* ms_pImageReplacer = nullptr;
    static inline WUX::ScriptExecutionInterface* ms_pScriptExecution = nullptr;
    static inline WUX::VarsModificationScheduler* ms_pVarsModificationScheduler = nullptr;
    static inline IParentalGateManager* ms_pParentalGateManager = nullptr;
    static inline IBehaviorManager* ms_pBehaviorManager = nullptr;
    static inline IFunctionsManager* ms_pFunctionsManager = nullptr;
    static inline IPlatformDialogManager* ms_pPlatformDialogManager = nullptr;
    static inline IBackButtonManager* ms_pBackButtonManager = nullptr;
    static inline IBannerAds* ms_pBannerAds = nullptr;
    static inline IPopups* ms_pPopups = nullptr;
    static inline WUX::RateUsInterface* ms_pRateUsService = nullptr;
};
