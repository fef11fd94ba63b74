"""What the files "make.py" make pictures and sounds with; see tools/export. Paths are relative to their folder.

    from kit import *
    save("pop.ogg", mix(.5, (0, blob(280, 760)), (.1, pluck("E5"))))
    speak("hello.mp3", "Hello, Pip!")
    for name, colour in ("red", "#d9705a"), ("blue", "#7db4c4"):
        picture(f"ball-{name}.png", svg(64, 64, f'<circle cx="32" cy="32" r="30" fill="{colour}"/>'))
"""
import array, math, os, random, re, subprocess, tempfile

ROOT = os.path.dirname(os.path.dirname(os.path.abspath(__file__)))
RATE = 32000


def run(*command, **options):
    return subprocess.run(command, check=True, **options)


def room_for(path):
    os.makedirs(os.path.dirname(path) or ".", exist_ok=True)
    return path


# --- Pictures

class NotThere(Exception):
    pass


def svg(width, height, body):
    return f'<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="{height}">{body}</svg>'


def picture(path, source, style=None):
    """Draws SVG text as .png or .jpg. It may borrow from any file of the project: href="../frog.svg#frog"."""
    for borrowed in re.findall(r'href="(?!data:)([^"#]+)', source):
        if not os.path.exists(borrowed):  # the converter would leave it out without a word
            raise NotThere(f"{os.path.abspath(path)} borrows {borrowed}, which isn't there")
    # The converter reads only below its source, so that lies at the top for a moment.
    here = os.path.relpath(".", ROOT)
    source = re.sub(r'href="(?!#|data:)', f'href="{here}/', source)
    with tempfile.NamedTemporaryFile("w", suffix=".svg", prefix=".", dir=ROOT) as file:
        file.write(source)
        file.flush()
        png = run("rsvg-convert", *(("-s", style) if style else ()), file.name, stdout=subprocess.PIPE).stdout
    if path.endswith(".jpg"):
        run("convert", "png:-", "-quality", "88", room_for(path), input=png)
    else:
        open(room_for(path), "wb").write(png)


def round_button(path, colour, sign):
    """Like the arrows of the story, 128 x 128. The sign is drawn in white lines around (0, 0)."""
    picture(path, svg(128, 128, f'''<g transform="translate(64 64)">
        <circle cy="4" r="58" fill="#2d4a5c" opacity=".25"/><circle r="57" fill="{colour}"/>
        <g fill="none" stroke="#fff" stroke-linecap="round" stroke-linejoin="round">
        <circle r="49" stroke-opacity=".55" stroke-width="4" stroke-dasharray="10 9"/><g stroke-width="7">{sign}</g></g></g>'''))


def particles(path, texture, **settings):
    """A particle file; the settings are those of ParticleSettings.h, and several numbers may be a tuple."""
    entries = "".join(f"    <key>{key}</key><string>{','.join(map(str, value)) if isinstance(value, tuple) else value}</string>\n"
                      for key, value in dict(textureFileName=texture, **settings).items())
    open(room_for(path), "w").write('<?xml version="1.0" encoding="UTF-8"?>\n<!-- Made by make.py. -->\n'
                                    f'<plist version="1.0">\n<dict>\n{entries}</dict>\n</plist>\n')


def badge(size, colour, sign):
    """A round button with a stitched rim. The sign is drawn in white strokes around 0, in a square of 128."""
    return svg(size, size, f'''<g transform="scale({size / 128}) translate(64 62)">
        <circle cy="4" r="58" fill="#2d4a5c" opacity=".25"/><circle r="57" fill="{colour}"/>
        <circle r="49" fill="none" stroke="#fff" stroke-opacity=".55" stroke-width="4" stroke-dasharray="10 9.24"/>
        <g fill="none" stroke="#fff" stroke-width="9" stroke-linecap="round" stroke-linejoin="round">{sign}</g></g>''')


def lettering(text, x, y, size, colour="#45362e"):
    return (f'<text x="{x}" y="{y}" font-family="Comic Neue" font-weight="bold" font-size="{size}" '
            f'text-anchor="middle" fill="{colour}" stroke="none">{text}</text>')


def outlines(name, width, height, shapes):
    """A page to colour. White shapes hide the lines behind them; then only what is black stays."""
    picture(name, svg(width, height, f'''<rect width="100%" height="100%" fill="#fff"/>
        <g fill="#fff" stroke="#000" stroke-width="4" stroke-linejoin="round" stroke-linecap="round">{shapes}</g>'''))
    run("convert", name, "-colorspace", "gray", "-negate", "-alpha", "copy", "-fill", "black", "-colorize", "100",
        "-strip", "PNG32:" + name)


# --- Sounds: lists of samples

def save(path, samples, *effects):
    """As .ogg, .mp3 or .wav. Effects are those of sox; without any, the sound is as loud as all the others."""
    raw = array.array("h", (int(32000 * math.tanh(s)) for s in samples)).tobytes()
    encode(path, ("-t", "s16", "-r", str(RATE), "-c", "1", "-", "-C", "4"), effects or ("gain", "-n", "-7"), input=raw)


def speak(path, text):
    """In the voice of the narrator."""
    with tempfile.NamedTemporaryFile(suffix=".wav") as file:
        run("flite", "-voice", "slt", "--setf", "duration_stretch=1.2", "--setf", "int_f0_target_mean=205",
            "-t", text, "-o", file.name)
        encode(path, (file.name, "-r", str(RATE), "-C", "5"),
               ("highpass", "110", "treble", "-2", "reverb", "8", "gain", "-n", "-4"))


def encode(path, source, effects, **options):
    """An .mp3 tells its length, or there would be a gap whenever it repeats. Its bit rate is constant, since the player
    takes the length of a spoken word from that; sox can't write both."""
    if not path.endswith(".mp3"):
        run("sox", "-R", *source, room_for(path), *effects, **options)
        return
    with tempfile.NamedTemporaryFile(suffix=".wav") as file:
        run("sox", "-R", *source, "-b", "24", file.name, *effects, **options)
        run("lame", "--quiet", "-b", "48", file.name, room_for(path))


def sound(seconds, wave):
    """`wave` tells the height at a time; the end fades."""
    count = int(seconds * RATE)
    return [wave(i / RATE) * min(1, (count - i) / 400) for i in range(count)]


def mix(length, *parts):
    """Parts are (start in seconds, samples). What rings on after the end is heard at the beginning, for loops."""
    result = [0.0] * int(length * RATE)
    for start, samples in parts:
        at = int(start * RATE)
        for i, sample in enumerate(samples):
            result[(at + i) % len(result)] += sample
    return result


def pitch(note):
    """Hertz of "C4", "Bb3", "F#5"."""
    step = "C D EF G A B".index(note[0]) + note.count("#") - note.count("b")
    return 440 * 2 ** ((step - 9) / 12 + int(note[-1]) - 4)


def pluck(note, loud=1.0, ring=1.4, partials=((1, 1, 1), (2, .2, 2), (3.01, .22, 5), (6.2, .06, 14))):
    """Partials are (times the pitch, height, how much faster it fades)."""
    hertz = pitch(note) * 2 * math.pi
    return sound(ring, lambda t: loud * min(1, t * 250) * sum(
        height * math.sin(hertz * times * t) * math.exp(-t * fade * 3.2 / ring) for times, height, fade in partials))


def tune(melody, bass, step, ring):
    """Bars stand between "|"; "." lets the last note ring on."""
    parts = [(i * step, pluck(note, loud, ring * length))
             for line, loud, length in ((melody, .3, 1), (bass, .17, 1.4))
             for i, note in enumerate(line.replace("|", " ").split()) if note != "."]
    return mix(step * len(melody.replace("|", " ").split()), *parts)


def voice(hertz, seconds, formants, tremble=0):
    """A throat: the partials near the formants (hertz, width) are strong."""
    def wave(t):
        now = hertz(t / seconds)
        shape = math.sin(math.pi * (t / seconds) ** .6) * (1 - .9 * math.sin(math.pi * tremble * t) ** 2)
        wave.phase += now * 2 * math.pi / RATE
        return shape * sum(math.sin(wave.phase * n) * sum(math.exp(-((now * n - f) / w) ** 2) for f, w in formants)
                           for n in range(1, 16))
    wave.phase = 0
    return sound(seconds, wave)


def splash():
    noise, low = random.Random(3), 0

    def wave(t):
        nonlocal low
        low += (noise.uniform(-1, 1) - low) * (.05 + .5 * math.exp(-t * 9))
        return low * 2.4 * min(1, t * 90) * math.exp(-t * 5)
    return sound(1, wave)


def blob(low, high, seconds=.13):
    return sound(seconds, lambda t: .6 * math.sin(math.pi * t / seconds) *
                 math.sin(2 * math.pi * (low * t + (high - low) * t * t / seconds / 2)))
