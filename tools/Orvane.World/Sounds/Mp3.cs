using System.Buffers.Binary;
using System.ComponentModel;
using System.Diagnostics;

namespace Orvane.World.Sounds;

/// <summary>Turns sounds into MP3 files with the program `lame`.</summary>
static class Mp3
{
    public static byte[] of(Tape tape) => measured(wave([tape.samples]), 64, "m");

    /// <summary>Packs a sound that is played in a loop.</summary>
    public static byte[] ofRing((float[] left, float[] right) around) => measured(wave([around.left, around.right]), 112, "j");

    /// <summary>Packs music. It begins and ends in silence, so the silence that `lame` adds does not matter.</summary>
    public static byte[] ofMusic((float[] left, float[] right) music) => packed(wave([music.left, music.right]), 112, "j", "-");

    static byte[] wave(float[][] channels)
    {
        int count = channels[0].Length,
            width = 2 * channels.Length;
        byte[] wave = new byte[44 + count * width];
        void text(int at, string word) => System.Text.Encoding.ASCII.GetBytes(word, wave.AsSpan(at));
        void number(int at, int value) => BinaryPrimitives.WriteInt32LittleEndian(wave.AsSpan(at), value);
        text(0, "RIFF");
        number(4, wave.Length - 8);
        text(8, "WAVEfmt ");
        number(16, 16);
        number(20, 1 | channels.Length << 16);
        number(24, Tape.rate);
        number(28, Tape.rate * width);
        number(32, width | 16 << 16);
        text(36, "data");
        number(40, count * width);
        for (int i = 0; i < count; i++)
        for (int channel = 0; channel < channels.Length; channel++)
            BinaryPrimitives.WriteInt16LittleEndian(
                wave.AsSpan(44 + i * width + channel * 2),
                (short)MathF.Round(Math.Clamp(channels[channel][i], -1, 1) * 32000)
            );
        return wave;
    }

    /// <summary>`lame` adds silence before and after the sound. Only in a file, not in a pipe, can it write how much, and the game
    /// needs this to leave the silence out.</summary>
    static byte[] measured(byte[] wave, int kilobits, string mode)
    {
        string file = Path.GetTempFileName();
        try
        {
            packed(wave, kilobits, mode, file);
            return File.ReadAllBytes(file);
        }
        finally
        {
            File.Delete(file);
        }
    }

    static byte[] packed(byte[] wave, int kilobits, string mode, string file)
    {
        using Process lame = start(["--quiet", "-q", "2", "-m", mode, "--cbr", "-b", kilobits.ToString(), "-", file]);
        Task feeding = Task.Run(() =>
        {
            lame.StandardInput.BaseStream.Write(wave);
            lame.StandardInput.Close();
        });
        using MemoryStream packed = new();
        lame.StandardOutput.BaseStream.CopyTo(packed);
        feeding.Wait();
        lame.WaitForExit();
        return lame.ExitCode == 0 && (packed.Length > 0 || file != "-")
            ? packed.ToArray()
            : throw new InvalidDataException("lame could not pack a sound.");
    }

    static Process start(string[] words)
    {
        try
        {
            return Process.Start(new ProcessStartInfo("lame", words) { RedirectStandardInput = true, RedirectStandardOutput = true })!;
        }
        catch (Win32Exception)
        {
            throw new FileNotFoundException(
                "Sounds are packed by the program lame. Install the package of that name: apt-get install lame"
            );
        }
    }
}
