using System.Buffers.Binary;
using NLayer;

namespace Orvane.Stage;

partial class AudioReader
{
    /// <summary>Reads MP3 files. Programs that make such files add some silence at the start and the end. This silence is left out, because
    /// clicks would otherwise be heard too late, and repeated sounds would have a gap.</summary>
    sealed class Mp3 : AudioReader
    {
        // How many samples of silence every decoder adds at the start of the sound.
        const int late = 529;

        readonly MpegFile reader;
        readonly int before;
        readonly long length;
        long at;

        public Mp3(Stream file)
        {
            byte[] content = new byte[file.Length];
            file.ReadExactly(content);
            file.Dispose();
            var label = Label.of(content);
            // At the start of an MP3 file, the program that has made it may have stored some facts about the sound. That part contains no
            // sound and is skipped.
            reader = new(new MemoryStream(content, label.end, content.Length - label.end));
            before = label.before + late;
            length = label.frames == 0 ? long.MaxValue : Math.Max(1, label.frames * label.perFrame - label.before - label.after);
            seconds = label.frames == 0 ? (float)reader.Duration.TotalSeconds : length / (float)rate;
            skipSilence();
        }

        public override int rate => reader.SampleRate;
        public override int channels => reader.Channels;
        public override float seconds { get; }

        public override int read(float[] samples)
        {
            int wanted = (int)Math.Min(samples.Length / channels, length - at) * channels;
            int count = wanted == 0 ? 0 : reader.ReadSamples(samples, 0, wanted);
            at += count / channels;
            return count;
        }

        public override void rewind()
        {
            reader.Position = 0;
            at = 0;
            skipSilence();
        }

        void skipSilence()
        {
            float[] silence = new float[before * channels];
            for (int left = silence.Length; left > 0; )
            {
                int count = reader.ReadSamples(silence, 0, left);
                if (count == 0)
                    break;
                left -= count;
            }
        }

        public override void Dispose() => reader.Dispose();
    }

    /// <summary>Facts about the sound that are stored at the start of many MP3 files: the number of frames, and how many samples of silence
    /// were added before and after the sound. The sound begins at the byte `end`. If the file contains no such facts, `frames` is
    /// 0.</summary>
    readonly record struct Label(int end, long frames, int perFrame, int before, int after)
    {
        static readonly int[] rates = [44100, 48000, 32000],
            halvings = [2, 0, 1, 0],
            kilobits = [0, 32, 40, 48, 56, 64, 80, 96, 112, 128, 160, 192, 224, 256, 320],
            kilobitsOfSlow = [0, 8, 16, 24, 32, 40, 48, 56, 64, 80, 96, 112, 128, 144, 160];

        public static Label of(ReadOnlySpan<byte> file)
        {
            int start = firstFrame(file);
            if (start + 4 >= file.Length)
                return default;
            var frame = file[start..];
            int version = frame[1] >> 3 & 3,
                pace = frame[2] >> 2 & 3,
                speed = frame[2] >> 4;
            if (pace == 3 || speed is 0 or 15)
                return new(start, 0, 0, 0, 0);
            bool isFull = version == 3,
                isMono = frame[3] >> 6 == 3;
            int rate = rates[pace] >> halvings[version],
                perFrame = isFull ? 1152 : 576,
                size = perFrame / 8 * (isFull ? kilobits : kilobitsOfSlow)[speed] * 1000 / rate + (frame[2] >> 1 & 1),
                mark = (isFull, isMono) switch
                {
                    (true, false) => 36,
                    (false, true) => 13,
                    _ => 21,
                };
            return size < mark + 144 || size > frame.Length
                ? new(start, 0, perFrame, 0, 0)
                : read(frame[mark..], start, start + size, perFrame);
        }

        /// <summary>Returns the position of the first frame with sound. A title and pictures may be stored before it.</summary>
        static int firstFrame(ReadOnlySpan<byte> file)
        {
            int start = file.Length > 10 && file.StartsWith("ID3"u8) ? 10 + (file[6] << 21 | file[7] << 14 | file[8] << 7 | file[9]) : 0;
            while (start + 4 < file.Length && (file[start] != 0xFF || (file[start + 1] & 0xE6) != 0xE2))
                start++;
            return start;
        }

        static Label read(ReadOnlySpan<byte> mark, int start, int end, int perFrame)
        {
            if (!mark.StartsWith("Info"u8) && !mark.StartsWith("Xing"u8))
                return new(start, 0, perFrame, 0, 0);
            // Some files store only a part of these facts, and the stored ones are then at other positions. In that case, all of them are
            // ignored.
            if (mark[7] != 15)
                return new(end, 0, perFrame, 0, 0);
            var gaps = mark.Slice(141, 3);
            return new(
                end,
                BinaryPrimitives.ReadUInt32BigEndian(mark[8..]),
                perFrame,
                gaps[0] << 4 | gaps[1] >> 4,
                (gaps[1] & 15) << 8 | gaps[2]
            );
        }
    }
}
