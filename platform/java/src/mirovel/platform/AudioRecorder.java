package mirovel.platform;

import java.io.ByteArrayInputStream;
import java.io.ByteArrayOutputStream;
import java.nio.channels.FileChannel;
import java.nio.file.Files;
import java.nio.file.Path;
import java.nio.file.StandardCopyOption;
import java.nio.file.StandardOpenOption;
import javax.sound.sampled.AudioFileFormat;
import javax.sound.sampled.AudioFormat;
import javax.sound.sampled.AudioInputStream;
import javax.sound.sampled.AudioSystem;
import javax.sound.sampled.LineUnavailableException;
import javax.sound.sampled.TargetDataLine;

/**
 * Records the child's voice into the book's documents; silence without a microphone.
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
        Take mine = take = new Take(file);
        Desktop.after(Math.max(1, seconds), () -> {
            if (take != mine) return;
            finish();
            notifyStopRecord();
        });
    }

    public void stop() {
        finish();
        recording = false;
    }

    public boolean isRecording() {
        return recording;
    }

    private void finish() {
        Take ended = take;
        take = null;  // also when it can't be saved
        if (ended != null) ended.save();
    }

    private static final class Take {
        private final Path file;
        private final float began = Desktop.now();
        private final ByteArrayOutputStream heard = new ByteArrayOutputStream();
        private TargetDataLine microphone;
        private Thread listener;

        Take(Path file) {
            this.file = file;
            if (Desktop.headless) return;
            try {
                microphone = AudioSystem.getTargetDataLine(format);
                microphone.open(format);
                microphone.start();
                listener = new Thread(this::listen);
                listener.start();
            } catch (LineUnavailableException | IllegalArgumentException none) {
                microphone = null;
                Desktop.note("no microphone", none.toString());
            }
        }

        private void listen() {
            byte[] part = new byte[4096];
            for (int count; (count = microphone.read(part, 0, part.length)) > 0; ) heard.write(part, 0, count);
        }

        void save() {
            try {
                if (microphone != null) {
                    microphone.stop();
                    microphone.close();
                    listener.join();
                }
                if (file == null) return;
                byte[] samples = microphone != null ? heard.toByteArray() : silence();
                if (samples.length == 0) return;  // it ended as it began: an older take stays
                AudioInputStream sound =
                        new AudioInputStream(new ByteArrayInputStream(samples), format, samples.length / 2);
                Path beside = file.resolveSibling(file.getFileName() + ".part");
                Files.createDirectories(file.getParent());
                try {
                    AudioSystem.write(sound, AudioFileFormat.Type.WAVE, beside.toFile());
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

        private byte[] silence() {
            return new byte[2 * Math.round(format.getSampleRate() * (Desktop.now() - began))];
        }
    }
}
