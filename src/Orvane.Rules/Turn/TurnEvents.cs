namespace Orvane.Rules;

/// <summary>A phase has become current; its title may be shown. Nothing of it has happened, so this is the time to save.</summary>
public sealed record PhaseBegan(QV_Phase phase, QV_Player player) : GameEvent;

/// <summary>The phase has booked what happens by itself; its screen may open.</summary>
public sealed record PhaseReady(QV_Phase phase, QV_Player player) : GameEvent;

/// <summary>The phase is over and the next one is already current.</summary>
public sealed record PhaseEnded(QV_Phase phase, QV_Player player) : GameEvent;

/// <summary>The war has its outcome. The player's profile counts it, so this is the time to save the profile.</summary>
public sealed record WarDecided(GameOutcomeType outcome) : GameEvent;

public sealed record PlanningBegan(QV_Player player) : GameEvent;

public sealed record PlanningEnded(QV_Player player) : GameEvent;

/// <summary>Treasury, victory points or tension changed.</summary>
public sealed record ResourcesChanged(QV_Player player) : GameEvent;

/// <summary>Bought, and wanted by nobody.</summary>
public sealed record ReplacementsLost(QV_Player player, int count) : GameEvent;

/// <summary>What lay in the treasury was too little for any upkeep, and went all the same.</summary>
public sealed record PurseSpent(QV_Player player, int money) : GameEvent;

/// <summary>Nobody else comes, and cards that fill units up have done so: now the player may read who has arrived.</summary>
public sealed record ReinforcementsPlaced : GameEvent;

public sealed record ReinforcementArrived(ReinforcementResult result, QV_Card? card) : GameEvent;
