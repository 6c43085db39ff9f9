using static Orvane.Rules.ParserUtil;

namespace Orvane.Rules;

/// <summary>Makes units of one side panic or lose strength points before the first shot. Only the selected units can lose strength points,
/// but other units of the side can panic too.</summary>
public sealed class InflictDamagesBeforeBattleEffect : BattleEffect
{
    // Contains one object for each loss that the card causes. The object bears the name of the card, and is needed to cancel the loss.
    readonly List<QV_Unit> culprits = [];

    public InflictDamagesBeforeBattleEffect() => possibleTargetTypes = [CardEffectTargetType.UnitsEngagedInBattle];

    public DomainType battleDomain { get; set; } = DomainType.All;
    public int numberDamages { get; set; }
    public BattleDamageType damageType { get; set; }

    protected override void define(Dictionary<string, object?> record)
    {
        numberDamages = getInt32FromDict(record, "numStepLosses", 0);
        battleDomain = domainOf(record);
        damageType = getEnumFromDict(record, "damageType", BattleDamageType.StepLoss);
    }

    protected override bool canChange(BattleController bc, ScenarioController sc) =>
        numberDamages > 0
        && isOf(battleDomain, bc)
        && damageType is BattleDamageType.StepLoss or BattleDamageType.Panic
        && engagedUnitsSelection is { } selection
        && selection.filterUnits(bc.playerCombatUnits(getBattleRole(selection.targetStack, sc, bc), true, true)?.toUnit())
            is { Count: > 0 };

    protected override CardEffectGUIFeedback? change(BattleController bc, ScenarioController sc)
    {
        var selection = engagedUnitsSelection!;
        var (own, other) = (card?.side, getOpponentSide(sc, bc));
        var (victim, attacker) = selection.targetStack == CardPlaySide.SideOpponent ? (other, own) : (own, other);
        var role = getBattleRole(selection.targetStack, sc, bc);
        if (damageType == BattleDamageType.Panic)
        {
            bc.addPanics(attacker, numberDamages);
            sc.table.tell(new DamageImposed(bc, role, card, numberDamages, 0));
            return null;
        }

        // This modifier decides which units take the losses of the card. It is removed when the losses are assigned to units.
        var filter = forBattle(
            ModificatorEffectType.BattleFilterVictims,
            ModificatorType.Malus,
            "CardModificator_IDBB",
            numberDamages,
            removable: true
        ) with
        {
            strings =
                selection.domains == null && selection.roles == null
                    ? null
                    :
                    [
                        .. (selection.domains ?? []).Select(domain => domain.ToString()),
                        .. (selection.roles ?? []).Select(role => role.ToString()),
                    ],
            refIds = selection.nations?.FindAll(nation => victim?.contains(nation) == true).ConvertAll(nation => nation.id),
        };
        bc.addSideModificator(filter, role);
        culprits.Clear();
        for (int i = 0; i < numberDamages; i++)
        {
            culprits.Add(culprit(attacker, bc));
            bc.addStepLoss(culprits[i]);
        }
        sc.table.tell(new DamageImposed(bc, role, card, 0, numberDamages));
        return null;
    }

    /// <summary>If the card is cancelled before the first shot, no units panic or lose strength points because of it.</summary>
    protected override List<CardEffectGUIFeedback>? cancelImpl(ScenarioController sc, BattleController? bc)
    {
        if (bc is not { currentBattlePhase: BattlePhaseType.PlayCards })
            return null;
        var victim = getBattleRole(engagedUnitsSelection!.targetStack, sc, bc);
        bool ofPanics = damageType == BattleDamageType.Panic;
        if (ofPanics)
            bc.setPlayerPanicToDistributeCount(bc.playerPanicToDistributeCount(victim) - numberDamages, victim);
        else
            bc.playerStepsLostToDistribute(victim).removeAll(culprits.Contains);
        sc.table.tell(new DamageCancelled(bc, victim, card, ofPanics ? numberDamages : 0, ofPanics ? 0 : numberDamages));
        return null;
    }

    QV_Unit culprit(QV_NationSide? side, BattleController bc)
    {
        string name = L.str(card?.name ?? "");
        var domains = engagedUnitsSelection!.domains is { Count: > 0 } named ? named : [bc.domain];
        var unit = new QV_Unit
        {
            nation = side?.mainNation ?? side?[0],
            name = name,
            shortName = name,
            mainMoveDomain = domains[0],
            damagePerHit = 1,
        };
        foreach (var domain in domains)
            unit.addCombatDomain(domain, 0, 0, canFight: true, isLeader: false);
        return unit;
    }
}
