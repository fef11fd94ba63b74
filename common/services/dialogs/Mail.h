#pragma once

#include <string>

// Plays a "sendMail" action on the current page, so that whoever guards action groups is asked first.
void sendMail(const std::string& recipient, const std::string& subject);
