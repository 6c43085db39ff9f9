namespace Orvane.Rules;

/// <summary>Changes a pursuit. Can only be applied after a side was routed, before the other side pursues it.</summary>
public abstract class PursuitEffect : BattleEffect
{
    /// <summary>Whether the effect is for the pursuers. Otherwise it is for the routed side.</summary>
    public abstract bool isForPursuers { get; }

    protected sealed override bool isTimely(BattleController bc) => bc.canPlayPursuitCards;
}
