namespace Orvane.Rules;

public partial class QV_RegionController
{
    /// <summary>Prepares a new map for the game: owners of structures, flags, sieges, blockades and battles.</summary>
    public void prepareForPlay(ScenarioController sc)
    {
        foreach (var region in regions)
        {
            if (region.structure is { nation: null } unowned)
                unowned.nation = region.nationSide?.mainNation;
            if (!region.playable && region.nationFlag is { } flag)
                flag.enabled = false;
            if (region.hasStructure)
            {
                ZUN_PhaseSiege.setBlockade(region, ZUN_PhaseSiege.verifyBlockade(region));
                ZUN_PhaseSiege.setSiege(region, ZUN_PhaseSiege.isInSiege(region, sc));
            }
            sc.updateBattleStatus(region);
        }
    }

    /// <summary>Removes the units from the map, even if they are in different regions.</summary>
    public void removeStack(QV_UnitStack? stack)
    {
        foreach (var unit in stack?.toUnit() ?? [])
            regionWith(unit, false, false)?.removeStack(stack);
    }

    /// <summary>Marks the battle that a stack begins by ending its move in the region. A garrison that can fight comes out.</summary>
    public void startBattle(QV_Region? region, QV_UnitStack? movingStack)
    {
        if (region == null || movingStack == null)
            return;

        bool isSecondArmy = region.isInBattle && joinsArmy(region, movingStack);
        var lateSkips = region.modificatorWith(ModificatorEffectType.RegionMultiStackAttackLateSkip);
        if (isSecondArmy && lateSkips.count > 0)
            joinLate(movingStack, lateSkips.last().originObjectId);
        if (movingStack.isHidden() && !movingStack.canAttackHidden())
            movingStack.setHidden(false);
        region.callOutGarrison();
        if (!region.isInBattle || isSecondArmy)
            region.setInBattle(true);
    }

    /// <summary>Whether the stack joins an army that is already in the battle. Aircraft do not count as an army. So if only aircraft are in
    /// the battle, the first army to arrive fights at once, and uses up no card that allows a second army.</summary>
    static bool joinsArmy(QV_Region region, QV_UnitStack movingStack)
    {
        var others = region.unitsAllied(GM.nationSides.sideFor(movingStack), false).withMainMoveDomain(DomainType.Land);
        others.removeUnit(movingStack);
        return movingStack.mainMoveDomain == DomainType.Land && !others.isEmpty;
    }

    static void joinLate(QV_UnitStack movingStack, Guid origin)
    {
        ignore(ModificatorEffectType.UnitIgnoredForBattleFirstTurn);
        ignore(ModificatorEffectType.UnitIgnoredForBattle);

        void ignore(ModificatorEffectType effect) =>
            movingStack.addModificator(
                new Modificator(
                    effect,
                    ModificatorType.Alteration,
                    ModificatorDurationType.NextPhase,
                    "CardModificator_UnitIgnoredForBattleFirstTurn",
                    0d,
                    GamePhaseType.None,
                    origin,
                    false
                )
                {
                    removable = false,
                }
            );
    }

    public void cancelBattle(QV_Region? region, QV_UnitStack? movingStack)
    {
        if (region == null || movingStack == null)
            return;
        region.callOffBattle();
        movingStack.removeModificators(ModificatorEffectType.UnitIgnoredForBattle, force: true);
        movingStack.removeModificators(ModificatorEffectType.UnitIgnoredForBattleFirstTurn, force: true);
    }
}
