using System.Numerics;

namespace Orvane.Rules;

/// <summary>After an attack was won, units may advance into one neighbouring region at once.</summary>
public class ZUN_PhaseBreakthrough : QV_Phase
{
    StatisticBattle? lastBattleStat;

    public QV_Region? region => lastBattleStat?.region;

    /// <summary>The winner's units in the region of the battle.</summary>
    public QV_UnitStack winnerStack { get; private set; } = new();

    /// <summary>The units that advance: those that can break through, and those that may accompany them.</summary>
    public QV_UnitStack breakthroughStack { get; private set; } = new();

    /// <summary>The regions that these units may enter. Computed again whenever the stack changes.</summary>
    public QV_RegionList validRegions { get; private set; } = [];

    Dictionary<QV_Region, RegionState> pRegionsState = [];

    protected override void resetImpl(bool loading)
    {
        identify(GamePhaseType.Breakthrough);
        showNextPhaseButton = false;
        lastBattleStat = null;
        winnerStack = new();
        breakthroughStack = new();
        validRegions = [];
        pRegionsState = [];
    }

    public override bool initialize(ScenarioController sc)
    {
        cancelInitScene = sc.players.current is { isComputer: true };
        lastBattleStat = sc.statistics.statisticBattleLast(sc.currentTurn, sc.players.current);
        if (lastBattleStat is not { region: { } from, winnerSide: { } winner } || winner != sc.players.current?.nationSide)
            return false;
        winnerStack = from.unitsAllied(winner, false);
        breakthroughStack = winnerStack.breakthroughUnits(true);
        breakthroughStack.resetMove();
        updateValidRegions();
        return breakthroughStack.hasBreakthroughUnits() && (validRegions.count > 0 || someFindAWay());
    }

    /// <summary>Whether at least one unit could advance alone, even if there is no room for all of them. Otherwise the player is not
    /// asked.</summary>
    bool someFindAWay()
    {
        var all = breakthroughStack;
        bool found = all.breakthroughUnits(false)
            .Any(unit =>
            {
                breakthroughStack = new(unit);
                updateValidRegions();
                return validRegions.count > 0;
            });
        breakthroughStack = all;
        updateValidRegions();
        return found;
    }

    public void addBreakthroughUnit(QV_Unit? unit)
    {
        if (!canBreakthrough(unit) || breakthroughStack.contains(unit))
            return;
        breakthroughStack.addUnit(unit);
        updateValidRegions();
    }

    /// <summary>Whether the unit can advance. Units that may only accompany others cannot advance without them.</summary>
    public bool canBreakthrough(QV_Unit? unit) =>
        winnerStack.contains(unit) && (unit!.canBreakthrough || unit.canAccompanyBreakthrough && breakthroughStack.hasBreakthroughUnits());

    public void removeBreakthroughUnit(QV_Unit? unit)
    {
        breakthroughStack.removeUnit(unit);
        if (!breakthroughStack.hasBreakthroughUnits())
            breakthroughStack.clear();
        updateValidRegions();
    }

    /// <summary>What the stack would meet in the region. None if it cannot go there.</summary>
    public RegionState regionState(QV_Region? region) => region == null ? RegionState.None : pRegionsState.GetValueOrDefault(region);

    /// <summary>Whether the units would get no supply in the region.</summary>
    public bool wouldStarve(QV_Region to, ScenarioController sc) =>
        breakthroughStack.needsSupply()
        && sc.nationSides.sideFor(breakthroughStack) is { } side
        && ZUN_PhaseSupply.wouldStarve(to, new HashSet<QV_Region> { to }, side, sc);

    void updateValidRegions()
    {
        pRegionsState = [];
        validRegions = [];
        // Aircraft cannot hold a region. They may go along, but do not count when regions are rated.
        var moving = breakthroughStack.withoutMainMoveDomain(DomainType.Air);
        if (moving.isEmpty || region is not { } from)
            return;

        var path = new MovementUnitView(moving, moving.mainMoveDomain);
        path.add(from);
        foreach (var to in from.neighbours)
        {
            if (!isOpen(to, moving))
                continue;
            var state = MovementManager.regionStateMove(to, path, moving);
            path.setState(0, RegionState.MoveSelectedPass);
            pRegionsState[to] = state;
            if (isValid(state))
                validRegions.add(to);
        }
    }

    bool isOpen(QV_Region to, QV_UnitStack moving)
    {
        var side = GM.nationSides.sideFor(moving);
        if (
            !to.accept(moving.mainMoveDomain)
            || to.terrain is { forbidBreakthrough: true }
            || to.accept(breakthroughStack, side, testDomain: true) != RegionState.MoveSelectedPass
        )
            return false;
        return !to.isDifficult
            || to.maxCU >= moving.countedForDifficultRegions().count + to.unitsAllied(side, false).countedForDifficultRegions().count;
    }

    static bool isValid(RegionState state) =>
        state
            is RegionState.MoveSelectedPass
                or RegionState.MoveSelectedBattle
                or RegionState.MoveSelectedSiege
                or RegionState.MoveSelectedBlockade
                or RegionState.MoveSelectedBreaksBlockade
                or RegionState.MoveSelectedConquer
                or RegionState.MoveSelectedCrush
                or RegionState.MoveSelectedCrushNoCombatUnit;

    public override async Task execute(ScenarioController sc)
    {
        var question = new RegionToBreakInto(sc.players.current!, this);
        await sc.table.answer(question, question.player);
        if (question.region is { } destination && !breakthroughStack.isEmpty)
            breakInto(sc, destination, question.position);
        await sc.table.show();
    }

    void breakInto(ScenarioController sc, QV_Region destination, Vector3? position)
    {
        // Units that break through into another battle cannot break through again after it.
        if (regionState(destination) == RegionState.MoveSelectedBattle)
            breakthroughStack.addModificator(
                new Modificator(
                    ModificatorEffectType.NoBreakthrough,
                    ModificatorType.Malus,
                    ModificatorDurationType.NextPhase,
                    "Mod_No_Breakthrough_Allowed",
                    0,
                    GamePhaseType.Breakthrough,
                    isInternal: true
                )
            );

        if (sc.players.current!.isHuman)
            ACHM.add(AchievementStatType.StatBreathroughDone, 1);
        sc.table.tell(new BreakthroughBegan(new(breakthroughStack), region!, destination));
        // All units of a domain move together, because their moves were checked together. Otherwise some of them might lack the leader, who
        // may have been in another slot.
        foreach (var part in breakthroughStack.groupByMainMoveDomain()!.Values)
        {
            new MovementManager(sc).move(part, [destination], position);
            position = null; // the others take any free slot
        }
    }

    public override void endExecute(ScenarioController sc)
    {
        if (lastBattleStat is not { } battle)
            return;
        sc.removeDeadUnits(); // a garrison that fell with its town can be raised again
        sc.phases.overrideNextPhase = ZUN_BattleListPhase.afterBattle(sc, battle.domain);
    }
}
