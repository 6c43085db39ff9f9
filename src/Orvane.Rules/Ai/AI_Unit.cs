namespace Orvane.Rules;

/// <summary>What a computer side remembers of one of its units, from turn to turn.</summary>
public sealed class AI_Unit
{
    public AI_Profile? aiProfile { get; set; }
    public AI_Profile? aiDefenseProfile { get; set; }
    public QV_Unit? transportUnit { get; set; }

    /// <summary>Who marches with a leader.</summary>
    public QV_UnitStack followers { get; } = new();

    public QV_Region? region { get; set; }

    /// <summary>The leader whom the unit is to join again after a split.</summary>
    public QV_Unit? leaderTargetForMerging { get; set; }

    /// <summary>The unit guards the place where it stands.</summary>
    public bool isLeftBehindDefenseStack { get; set; }
}
