package mirovel.platform;

import java.io.ByteArrayInputStream;
import java.io.ByteArrayOutputStream;
import java.nio.channels.FileChannel;
import java.nio.file.Files;
import java.nio.file.Path;
import java.nio.file.StandardCopyOption;
import java.nio.file.StandardOpenOption;
import java.util.Arrays;
import java.util.concurrent.Callable;
import java.util.concurrent.CompletableFuture;
import java.util.concurrent.ExecutionException;
import java.util.concurrent.ExecutorService;
import java.util.concurrent.Executors;
import java.util.concurrent.Future;
import java.util.concurrent.TimeUnit;
import java.util.concurrent.TimeoutException;
import javax.sound.sampled.AudioFileFormat;
import javax.sound.sampled.AudioFormat;
import javax.sound.sampled.AudioInputStream;
import javax.sound.sampled.AudioSystem;
import javax.sound.sampled.TargetDataLine;

/**
 * Records the child's voice into the book's documents; headless it is silence.
 *
 * <p>It says "recording" from start until stop, also after it ended by itself at its time limit: the page stops it
 * some frames later, and brings the music back only then.
 */
public final class AudioRecorder {
    private static final AudioRecorder instance = new AudioRecorder();
    private static final AudioFormat format = new AudioFormat(44100, 16, 1, true, false);

    private boolean recording;
    private Take take;

    public static AudioRecorder instance() {
        return instance;
    }

    private static native void notifyStopRecord();

    public void start(String baseName, int seconds) {
        stop();
        recording = true;
        Path file = Desktop.inside(Desktop.documents, baseName + ".3gp");
        if (file == null) Desktop.error("Can't write " + baseName + ".3gp: it isn't in the book's documents");
        int limit = Math.max(1, seconds);
        Take mine = take = new Take(file, 1000L * limit);
        Desktop.after(limit, () -> {
            if (take != mine) return;
            finish(mine.limit);
            notifyStopRecord();
        });
    }

    public void stop() {
        if (take != null) {
            // Late frames are made up for, so a page that stops it at its limit may be that much too early.
            long lasted = Desktop.now() - take.began, early = 200;
            finish(lasted < take.limit - early ? lasted : take.limit);
        }
        recording = false;
    }

    public boolean isRecording() {
        return recording;
    }

    private void finish(long lasted) {
        Take ended = take;
        take = null;  // also when it can't be saved
        ended.save(lasted);
    }

    /** All times are in milliseconds. */
    private static final class Take {
        private static final int patience = 500;

        // The one thread that asks the sound server for microphones: each is closed before the next one opens.
        private static final ExecutorService asking = Executors.newSingleThreadExecutor(task -> {
            Thread thread = new Thread(task);
            thread.setDaemon(true);  // the server may never answer
            return thread;
        });
        private static Future<?> answer = CompletableFuture.completedFuture(null);

        private final Path file;
        private final long limit;
        private final int began;
        private final ByteArrayOutputStream heard = new ByteArrayOutputStream();
        private volatile long wanted;  // samples
        private volatile int woke;  // when its first sound came
        private TargetDataLine microphone;
        private Thread listener;

        Take(Path file, long limit) {
            this.file = file;
            this.limit = limit;
            wanted = samplesIn(limit);
            if (!Desktop.headless) ask(this::openMicrophone);
            began = Desktop.now();
        }

        /** The book waits 2 s for an answer, and then for none until that one has come. */
        private static void ask(Callable<?> question) {
            boolean answers = answer.isDone();
            answer = asking.submit(question);
            try {
                if (answers) answer.get(2, TimeUnit.SECONDS);
            } catch (ExecutionException none) {
                Desktop.note("no microphone", none.getCause().toString());
            } catch (InterruptedException | TimeoutException late) {
                Desktop.note("no microphone", "the sound server doesn't answer");
            }
        }

        private Void openMicrophone() throws Exception {
            microphone = AudioSystem.getTargetDataLine(format);
            microphone.open(format);
            microphone.start();
            listener = new Thread(this::listen);
            listener.start();
            return null;
        }

        private Void closeMicrophone() throws Exception {
            if (listener == null) return null;
            boolean hears = heard.size() > 0 || microphone.available() > 0;
            if (hears) listener.join(patience);  // the last words are still on their way
            microphone.stop();
            microphone.close();
            listener.join();
            return null;
        }

        private static long samplesIn(long time) {
            return (long) format.getSampleRate() * time / 1000;
        }

        private void listen() {
            byte[] part = new byte[4096];
            for (int count; heard.size() / 2 < wanted && (count = microphone.read(part, 0, part.length)) > 0; ) {
                if (heard.size() == 0) woke = Desktop.now();
                heard.write(part, 0, count);
            }
        }

        /** The file is as long as the recording, or a loop slides out of time: what is missing becomes silence. */
        void save(long lasted) {
            try {
                wanted = samplesIn(lasted);
                if (!Desktop.headless) ask(this::closeMicrophone);
                if (file == null) return;
                byte[] samples = Arrays.copyOf(heard.toByteArray(), Math.toIntExact(2 * wanted));
                // A double tap records nothing. Nor does a desktop without a microphone, where some hear the end of what
                // the page has played, and then nothing: a microphone hears at least its own noise.
                int sound = samples.length;
                if (!Desktop.headless) while (sound > 0 && samples[sound - 1] == 0) --sound;
                long shortest = 2 * samplesIn(300);
                if (sound < shortest) {
                    if (samples.length >= shortest)
                        Desktop.error("Nothing is recorded in " + file + ": no sound came from a microphone");
                    return;
                }
                // A headset takes seconds to wake up: half of what there was since its first sound must have been
                // heard. One that wakes as the recording ends hears mostly what comes after it.
                long awake = lasted - Math.max(0, woke - began);
                boolean inTime = awake >= Math.min(patience, lasted / 2);
                boolean isWhole = Desktop.headless || (inTime && heard.size() / 2 >= samplesIn(awake) / 2);
                if (!isWhole && Files.exists(file)) {
                    Desktop.error("The older recording stays in " + file + ": less than half of the new one was heard");
                    return;
                }
                AudioInputStream stream = new AudioInputStream(new ByteArrayInputStream(samples), format, wanted);
                Path beside = file.resolveSibling(file.getFileName() + ".part");
                Files.createDirectories(file.getParent());
                try {
                    AudioSystem.write(stream, AudioFileFormat.Type.WAVE, beside.toFile());
                    try (FileChannel written = FileChannel.open(beside, StandardOpenOption.WRITE)) {
                        written.force(true);
                    }
                    Files.move(beside, file, StandardCopyOption.ATOMIC_MOVE);  // the old one is there until then
                } finally {
                    Files.deleteIfExists(beside);  // what was written of it before the disk was full
                }
                Desktop.fileChanged(file.toString());
            } catch (Exception | OutOfMemoryError lost) {
                Desktop.note("recording lost", lost.toString());
                Desktop.error("Can't write " + file + ": " + lost);
            }
        }
    }
}
