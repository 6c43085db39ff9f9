namespace Orvane.Rules;

/// What a computer side remembers of one of its units, from turn to turn.
public sealed class AI_Unit
{
    public AI_Profile? aiProfile { get; set; }
    public AI_Profile? aiDefenseProfile { get; set; }
    public QV_Unit? transportUnit { get; set; }

    /// Who marches with a leader.
    public QV_UnitStack followers { get; } = new();

    public QV_Region? region { get; set; }

    /// The leader whom the unit is to join again after a split.
    public QV_Unit? leaderTargetForMerging { get; set; }

    /// The unit guards the place where it stands.
    public bool isLeftBehindDefenseStack { get; set; }
}
