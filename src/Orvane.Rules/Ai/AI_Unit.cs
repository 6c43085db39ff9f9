namespace Orvane.Rules;

/// <summary>What a computer side remembers about one of its units from turn to turn.</summary>
public sealed class AI_Unit
{
    public AI_Profile? aiProfile { get; set; }
    public AI_Profile? aiDefenseProfile { get; set; }
    public QV_Unit? transportUnit { get; set; }

    /// <summary>The units that move with this one, if it leads a group.</summary>
    public QV_UnitStack followers { get; } = new();

    public QV_Region? region { get; set; }

    /// <summary>The leader that the unit is to join again after a split.</summary>
    public QV_Unit? leaderTargetForMerging { get; set; }

    /// <summary>Whether the unit guards the region where it is.</summary>
    public bool isLeftBehindDefenseStack { get; set; }
}
