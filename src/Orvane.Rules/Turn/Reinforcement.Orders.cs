namespace Orvane.Rules;

// Reinforcements and teleports that are created during the game: by card effects, and for the successor of a dead leader.
public partial class Reinforcement
{
    Reinforcement(QV_NationSide? side, QV_UnitStack units, int turn, QV_Card? card, bool teleport)
    {
        this.side = side;
        this.units = units.toUnit();
        turnNumber = turn;
        this.card = card;
        this.teleport = teleport;
        additional = true;
    }

    /// <summary>Creates an arrival of units aboard a unit that can carry them.</summary>
    public Reinforcement(
        QV_NationSide? side,
        QV_UnitStack? units,
        QV_Unit? destUnit,
        int turn,
        QV_Card? card,
        bool teleport,
        bool destroyRejectedUnits
    )
        : this(side, units ?? new(), turn, card, teleport)
    {
        targetUnit = destUnit;
        destType = ReinforcementDestination.IntoSpecifiedUnit;
        this.destroyRejectedUnits = destroyRejectedUnits;
    }

    public Reinforcement(
        QV_NationSide? side,
        QV_UnitStack? units,
        QV_StructureList? structures,
        int turn,
        QV_Card? card,
        bool teleport,
        bool destroyRejectedUnits
    )
        : this(side, units ?? new(), turn, card, teleport)
    {
        destStructures = structures;
        destType = ReinforcementDestination.OnSpecifiedStructure;
        destChoice = ChoiceType.PlayerChoice;
        this.destroyRejectedUnits = teleport && destroyRejectedUnits;
    }

    public Reinforcement(
        QV_NationSide? side,
        QV_UnitStack? units,
        QV_RegionList? regions,
        int turn,
        QV_Card? card,
        bool teleport,
        bool destroyRejectedUnits
    )
        : this(side, units ?? new(), turn, card, teleport)
    {
        if (regions is { count: 1 })
            (destType, destRegion) = (ReinforcementDestination.OnSpecifiedRegion, regions[0]);
        else
            (destType, destRegions) = (ReinforcementDestination.OnUserChoosenRegion, new QV_RegionList(regions));
        destChoice = ChoiceType.PlayerChoice;
        this.destroyRejectedUnits = teleport && destroyRejectedUnits;
    }

    /// <summary>Creates the arrival of a transporter with the units aboard.</summary>
    public Reinforcement(AddUnitTransporterEffect effect, int turn, QV_RegionController regions, QV_Card card)
    {
        side = effect.side;
        units = effect.transporter == null ? [] : [effect.transporter];
        switch (effect.destination?.type)
        {
            case LocationType.Structures:
                (destType, destStructures) = (ReinforcementDestination.OnSpecifiedStructure, effect.destination.structures(side, regions));
                break;
            case LocationType.Regions:
                (destType, destRegions) = (ReinforcementDestination.OnUserChoosenRegion, effect.destination.regions(side));
                break;
            default:
                return; // a reinforcement without a destination never arrives
        }
        turnNumber = turn;
        this.card = card;
        cardEffect = effect;
        additional = true;
    }

    /// <summary>Creates the arrival of units that were destroyed and come back.</summary>
    public Reinforcement(ReviveUnitsEffect effect, int turn, QV_Card card)
        : this(card.side, new QV_UnitStack(effect.targets?.OfType<QV_Unit>()).reconstructibleUnits(), turn, card, false)
    {
        cardEffect = effect;
        initiallyAltered = effect.reduced;
        destChoice = ChoiceType.PlayerChoice;
        joinTarget(effect.targetUnit, effect.replaceTarget, effect.onlyWithTarget);
        switch (effect.destination?.type)
        {
            case LocationType.Structures:
                (destType, destStructures) = (ReinforcementDestination.OnSpecifiedStructure, new QV_StructureList(effect.destStructure));
                break;
            case LocationType.Regions:
                (destType, destRegion) = (ReinforcementDestination.OnSpecifiedRegion, effect.destRegion);
                break;
        }
    }

    public Reinforcement(UnitsEnterPlayEffect effect, QV_NationSide? side, ScenarioController sc, QV_Card card)
        : this(side, effect.unitSelection?.units()?.withoutStatus(UnitStatusType.On_Map) ?? new(), sc.currentTurn, card, false)
    {
        cardEffect = effect;
        initiallyAltered = effect.initiallyAltered;
        joinTarget(effect.targetUnit, effect.replaceUnit, effect.onlyWithTarget);
        chooseUnits(effect, card);

        destType = effect.destinationType;
        destChoice = effect.destChoice;
        if (!string.IsNullOrEmpty(effect.destArea))
            destRegions = sc.regions.regionsForArea(effect.destArea);
        destRegion = effect.destRegion;
        destStructures = effect.destStructures;
        ifRegionControlled = effect.ifRegionControlled;
        ifRegionHasStructure = effect.ifRegionHasStructure;
        structureType = effect.structureType;
        arrivesInRegionStructure = effect.arrivesInRegionStructure;
        destMustBeSupplied = effect.destMustBeSupplied;
        destMustBeEnnemyFree = effect.destMustBeEnnemyFree;
    }

    /// <summary>The successor of a dead leader arrives in the capital. If the capital has been lost meanwhile, this method sends the
    /// successor to the biggest stack instead.</summary>
    public void avoidFallenCapital()
    {
        bool isHeir = additional && card == null && units is [{ isLeader: true }];
        bool hasFallen = destType switch
        {
            ReinforcementDestination.OnSpecifiedRegion => destRegion?.nationSide != side,
            ReinforcementDestination.OnSpecifiedStructure => destStructures?.Any(town => side?.contains(town.nation) == true) != true,
            _ => false,
        };
        if (isHeir && hasFallen)
            destType = ReinforcementDestination.OnBiggestStack;
    }

    void joinTarget(QV_Unit? target, bool replace, bool only)
    {
        if (target == null)
            return;
        if (target.isLeader)
            targetLeader = target;
        else
            targetUnit = target;
        (replaceTarget, onlyWithTarget) = (replace, only);
    }

    void chooseUnits(UnitsEnterPlayEffect effect, QV_Card card)
    {
        if (effect.targetChoice is { isValid: true, type: ChoiceType.PlayerChoice } choice && choice.needsChoice(actualUnits.count))
            unitRequest = new UnitSelectionRequest(
                actualUnits.toUnit(),
                side,
                choice.minNumber,
                choice.maxNumber,
                UserSelectionRequest.getRequestMessage(card.name, "Reinforcements_SelectArrivingUnits", null)
            );
    }

    /// <summary>Chooses at random which units arrive. Call this only once the arrival is certain, because the check whether
    /// it is possible runs many times.</summary>
    public void drawUnits(CardEffectTargetChoice? choice)
    {
        if (choice is { isValid: true, type: ChoiceType.RandomChoice } && choice.needsChoice(actualUnits.count))
            units = choice.selectRandomItems(actualUnits.toUnit());
    }
}
