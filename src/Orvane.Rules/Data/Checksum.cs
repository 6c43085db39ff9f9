namespace Orvane.Rules;

/// <summary>Calculates CRC-32, the checksum that archives store for each of their files.</summary>
static class Checksum
{
    static readonly uint[] steps =
    [
        .. Enumerable
            .Range(0, 256)
            .Select(value =>
            {
                uint step = (uint)value;
                for (int bit = 0; bit < 8; bit++)
                    step = (step & 1) != 0 ? step >> 1 ^ 0xEDB88320 : step >> 1;
                return step;
            }),
    ];

    public static uint of(Stream content)
    {
        uint sum = uint.MaxValue;
        var buffer = new byte[1 << 16];
        for (int read; (read = content.Read(buffer)) > 0; )
            foreach (byte one in buffer.AsSpan(0, read))
                sum = steps[(byte)(sum ^ one)] ^ sum >> 8;
        return ~sum;
    }
}
