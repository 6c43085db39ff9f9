namespace Orvane.Rules;

/// <summary>The random numbers of one war. The rules use one generator, and the ids of new objects another. Both are saved as a seed and a
/// position. Computer players plan on another thread, so each access takes the lock.</summary>
public sealed class GameChance
{
    readonly Lock oneAtATime = new();
    RandomGenerator rules = new(SystemUtil.looks.Next());
    RandomGenerator? ids;
    List<int>? forced;

    public int seed
    {
        get
        {
            lock (oneAtATime)
                return rules.seed;
        }
    }
    public long draws
    {
        get
        {
            lock (oneAtATime)
                return rules.draws;
        }
    }

    /// <summary>The seed of the ids. Both `idSeed` and `idDraws` are 0 until the war has a seed.</summary>
    public int idSeed
    {
        get
        {
            lock (oneAtATime)
                return ids?.seed ?? 0;
        }
    }
    public long idDraws
    {
        get
        {
            lock (oneAtATime)
                return ids?.draws ?? 0;
        }
    }

    public void seedRules(int seed, long draws = 0)
    {
        lock (oneAtATime)
        {
            rules = new RandomGenerator(seed, draws);
            ids ??= new RandomGenerator(seed);
        }
    }

    public void seedIds(int seed, long draws = 0)
    {
        lock (oneAtATime)
            ids = new RandomGenerator(seed, draws);
    }

    public void force(List<int>? values)
    {
        lock (oneAtATime)
            forced = values;
    }

    public int range(int min, int max)
    {
        lock (oneAtATime)
        {
            if (forced is { Count: > 0 })
            {
                int next = forced[0];
                forced.RemoveAt(0);
                return next;
            }
            int result = rules.range(min, max);
            SharedData.randomLog?.write($"Random [{min} ; {max}] = {result}", true);
            return result;
        }
    }

    public float range(float min, float max)
    {
        lock (oneAtATime)
        {
            float result = (float)(min + ((double)max - min) * rules.sample());
            SharedData.randomLog?.write($"Random [{min} ; {max}] = {result}", true);
            return result;
        }
    }

    public Guid newGuid()
    {
        Span<byte> bytes = stackalloc byte[16];
        lock (oneAtATime)
        {
            // When there is no war with a seed, for example when the menu creates a match, the id is fully random, so that no other
            // computer creates the same one.
            if (ids == null)
                SystemUtil.looks.NextBytes(bytes);
            else
                for (int i = 0; i < 16; i += 2)
                {
                    int raw = ids.raw();
                    (bytes[i], bytes[i + 1]) = ((byte)(raw >> 8), (byte)(raw >> 20));
                }
        }
        bytes[6] = (byte)(bytes[6] & 0x0F | 0x40);
        bytes[8] = (byte)(bytes[8] & 0x3F | 0x80);
        return new Guid(bytes, bigEndian: true);
    }
}
