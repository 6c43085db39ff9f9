using System.Buffers.Binary;
using NVorbis;

namespace Orvane.Stage;

/// <summary>Reads WAV, OGG and MP3 files as a stream of samples. The format is recognised by the contents, not by the file name.</summary>
abstract partial class AudioReader : IDisposable
{
    public abstract int rate { get; }
    public abstract int channels { get; }
    public abstract float seconds { get; }

    /// <summary>Fills the array with the next samples of the sound. Returns how many there were. 0 means that the sound has
    /// ended.</summary>
    public abstract int read(float[] samples);

    public abstract void rewind();
    public abstract void Dispose();

    public static AudioReader open(string path)
    {
        var file = File.OpenRead(path);
        try
        {
            Span<byte> head = stackalloc byte[4];
            file.ReadExactly(head);
            file.Position = 0;
            AudioReader reader =
                head.SequenceEqual("RIFF"u8) ? new Wave(file)
                : head.SequenceEqual("OggS"u8) ? new Ogg(file)
                : new Mp3(file);
            if (reader.channels is 1 or 2 && reader.rate is >= 8000 and <= 48000)
                return reader;
            throw new InvalidDataException($"{reader.channels} channels at {reader.rate} Hz cannot be played.");
        }
        catch
        {
            file.Dispose();
            throw;
        }
    }

    /// <summary>Converts samples to numbers with 16 bits, because the sound device needs these.</summary>
    public static void toBytes(ReadOnlySpan<float> samples, Span<byte> bytes)
    {
        for (int i = 0; i < samples.Length; i++)
            BinaryPrimitives.WriteInt16LittleEndian(bytes[(2 * i)..], (short)(Math.Clamp(samples[i], -1, 1) * short.MaxValue));
    }

    sealed class Ogg(Stream file) : AudioReader
    {
        readonly VorbisReader reader = new(file, true);

        public override int rate => reader.SampleRate;
        public override int channels => reader.Channels;
        public override float seconds => (float)reader.TotalTime.TotalSeconds;

        public override int read(float[] samples) => reader.ReadSamples(samples, 0, samples.Length);

        public override void rewind() => reader.SeekTo(0);

        public override void Dispose() => reader.Dispose();
    }

    /// <summary>Reads WAV files. Their samples can have 8, 16, 24 or 32 bits, or can be floating-point numbers.</summary>
    sealed class Wave : AudioReader
    {
        readonly byte[] data = [];
        readonly int bits;
        readonly bool isFloat;
        int at;

        public Wave(Stream file)
        {
            using var reader = new BinaryReader(file);
            reader.ReadBytes(12);
            while (file.Position + 8 <= file.Length)
            {
                string name = new(reader.ReadChars(4));
                long length = Math.Min(reader.ReadUInt32(), file.Length - file.Position),
                    next = file.Position + length + length % 2;
                if (name == "fmt ")
                {
                    int form = reader.ReadUInt16();
                    channels = reader.ReadUInt16();
                    rate = reader.ReadInt32();
                    reader.ReadBytes(6);
                    bits = reader.ReadUInt16();
                    if (form == 0xFFFE && length >= 26)
                    {
                        reader.ReadBytes(8);
                        form = reader.ReadUInt16();
                    }
                    isFloat = form == 3;
                    if (form is not (1 or 3) || bits is not (8 or 16 or 24 or 32))
                        throw new InvalidDataException("This kind of WAV cannot be played.");
                }
                else if (name == "data")
                    data = reader.ReadBytes((int)length);
                file.Position = Math.Min(next, file.Length);
            }
            if (bits == 0 || data.Length == 0)
                throw new InvalidDataException("The file holds no sound.");
        }

        public override int rate { get; }
        public override int channels { get; }
        public override float seconds => data.Length / (float)(bits / 8 * channels * rate);

        public override void rewind() => at = 0;

        public override void Dispose() { }

        public override int read(float[] samples)
        {
            int size = bits / 8,
                count = Math.Min(samples.Length, (data.Length - at) / size);
            for (int i = 0; i < count; i++, at += size)
            {
                var sample = data.AsSpan(at, size);
                samples[i] = size switch
                {
                    1 => (sample[0] - 128) / 128f,
                    2 => BinaryPrimitives.ReadInt16LittleEndian(sample) / 32768f,
                    3 => (sample[0] << 8 | sample[1] << 16 | sample[2] << 24) / 2147483648f,
                    _ => isFloat
                        ? BinaryPrimitives.ReadSingleLittleEndian(sample)
                        : BinaryPrimitives.ReadInt32LittleEndian(sample) / 2147483648f,
                };
            }
            return count;
        }
    }
}
