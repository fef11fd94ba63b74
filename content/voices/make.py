"""The narration of the story, in English and in German (which needs espeak-ng). Each line of the macro "text" is
fitted into the time for which it lights up."""
import glob, plistlib
from xml.etree import ElementTree
from kit import *

LINES = ("$first", 2.6), ("$second", 2.2)
german = plistlib.load(open("../de.lproj/language.plist", "rb"))


def speak_german(path, text):
    wave = run("espeak-ng", "-v", "de+f3", "-s", "135", "-p", "60", "--stdout", german[text], stdout=subprocess.PIPE).stdout
    run("sox", "-R", "-V1", "-t", "wav", "-", "-r", str(RATE), room_for(path), "lowpass", "5000", "reverb", "8",
        "gain", "-n", "-4", input=wave)


def narrate(path, given, say):
    samples = []
    for line, seconds in LINES:
        with tempfile.NamedTemporaryFile(suffix=".ogg") as file:
            say(file.name, given[line])
            faster = max(1, float(run("soxi", "-D", file.name, stdout=subprocess.PIPE).stdout) / seconds)
            raw = run("sox", "-R", "-V1", file.name, "-t", "s16", "-", "tempo", "-s", str(faster), "pad", "0", str(seconds),
                      "trim", "0", str(seconds), stdout=subprocess.PIPE).stdout
        samples += [sample / 64000 for sample in array.array("h", raw)]
    save(path, samples, "gain", "-n", "-4")


for page in glob.glob("../pages/*.xml"):
    for invocation in ElementTree.parse(page).iter("qzMacroInvoke"):
        given = {parameter.get("name"): parameter.get("value") for parameter in invocation}
        if invocation.get("macro_name") == "text":
            narrate("../" + given["$voice"], given, speak)
            narrate("../de.lproj/" + given["$voice"], given, speak_german)
        elif invocation.get("macro_name") == "words":
            speak_german("../de.lproj/" + given["$voice"], given["$text"])
