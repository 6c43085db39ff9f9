namespace Orvane.Rules;

/// <summary>A phase has begun. Its title may be shown now. Nothing has happened in the phase yet, so
/// this is the time to save the war.</summary>
public sealed record PhaseBegan(QV_Phase phase, QV_Player player) : GameEvent;

/// <summary>Everything that happens automatically in the phase is done, so its screen may open.</summary>
public sealed record PhaseReady(QV_Phase phase, QV_Player player) : GameEvent;

/// <summary>The phase is over and the next one is already current.</summary>
public sealed record PhaseEnded(QV_Phase phase, QV_Player player) : GameEvent;

/// <summary>The outcome of the war is decided, and has been counted in the player's profile. So this is the time to save the
/// profile.</summary>
public sealed record WarDecided(GameOutcomeType outcome) : GameEvent;

public sealed record PlanningBegan(QV_Player player) : GameEvent;

public sealed record PlanningEnded(QV_Player player) : GameEvent;

/// <summary>Treasury, victory points or tension changed.</summary>
public sealed record ResourcesChanged(QV_Player player) : GameEvent;

/// <summary>The player has bought repairs that no unit used. They are lost.</summary>
public sealed record ReplacementsLost(QV_Player player, int count) : GameEvent;

/// <summary>The player's treasury was too small to pay the upkeep of even one stack. The player still loses the money that was in the
/// treasury.</summary>
public sealed record PurseSpent(QV_Player player, int money) : GameEvent;

/// <summary>All reinforcements have arrived, and cards have healed units, so the player can now read the results.</summary>
public sealed record ReinforcementsPlaced : GameEvent;

public sealed record ReinforcementArrived(ReinforcementResult result, QV_Card? card) : GameEvent;
