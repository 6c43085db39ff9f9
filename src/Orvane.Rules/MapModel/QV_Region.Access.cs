namespace Orvane.Rules;

public partial class QV_Region
{
    public bool accept(DomainType domain) =>
        playable && terrain is { } ground && (domain == DomainType.Air || ground.domain == DomainType.All || ground.domain == domain);

    public bool accept(List<DomainType>? domains) => domains?.Exists(accept) ?? false;

    public bool accept(QV_Unit unit) => accept(unit.moveDomains()) && !isForbidden(unit);

    /// <summary>Whether the stack may enter the region at all. Whether it would have to fight there is not considered.</summary>
    public RegionState accept(QV_UnitStack? stack, QV_NationSide? movingSide, bool testDomain)
    {
        if (stack is null or { isEmpty: true })
            return RegionState.MoveUnitNotAccepted;
        if (testDomain && !accept(stack.mainMoveDomain))
            return RegionState.MoveUnitNotAccepted;
        if (hasPort && stack.mainMoveDomain == DomainType.Sea && !ownsPortOf(stack.nation))
            return RegionState.MoveUnitNotAccepted;
        if (isForbidden(stack))
            return RegionState.MoveUnitNotAccepted;
        if (movingSide == null || nationSide == null || !movingSide.hasModificator(ModificatorEffectType.FordbidMovesDiplomacy))
            return RegionState.MoveSelectedPass;

        foreach (var rule in movingSide.getModificators())
        {
            if (rule.effect != ModificatorEffectType.FordbidMovesDiplomacy || !isRefusedBy(rule))
                continue;
            diplomaticEntityId = rule.originObjectId;
            return RegionState.MoveUnitNotAcceptedDiplomacy;
        }
        return RegionState.MoveSelectedPass;
    }

    bool ownsPortOf(QV_Nation? fleet) => nationSide != null ? nationSide.contains(fleet) : nation is { } owner && owner.Equals(fleet);

    bool isRefusedBy(Modificator rule)
    {
        if (rule.refIds?.Contains(nationSide!.id) != true || !rule.hasStrings())
            return false;
        return EnumTypes.str2EnumType(rule.getString(0), ForbiddenMovesDiplomacy.None) switch
        {
            ForbiddenMovesDiplomacy.ForeignRegions => true,
            ForbiddenMovesDiplomacy.NotEmptyForeignRegions => hasAlliedUnit(nationSide, false, false)
                || structure is { } built && nationSide!.contains(built.nation),
            ForbiddenMovesDiplomacy.ForeignRegionsWithUnits => hasAlliedUnit(nationSide, false, false),
            _ => false,
        };
    }

    public QV_UnitStack? rejected(QV_UnitStack? stack)
    {
        var refused = new QV_UnitStack(stack?.toUnit().FindAll(unit => !accept(unit)));
        return refused.isEmpty ? null : refused;
    }

    /// <summary>Whether the unit may not enter the region. The latest card that forbids or allows this unit decides. Without such a card,
    /// the scenario's list of forbidden units decides.</summary>
    public bool isForbidden(QV_Unit? unit)
    {
        if (unit == null)
            return false;
        for (int i = modificators.count - 1; i >= 0; i--)
        {
            var rule = modificators[i];
            if (rule.effect is not (ModificatorEffectType.ForbidUnits or ModificatorEffectType.AllowUnits))
                continue;
            if (rule.refIds?.Contains(unit.id) == true)
                return rule.effect == ModificatorEffectType.ForbidUnits;
        }
        return pForbiddenUnits?.contains(unit) ?? false;
    }

    /// <summary>The id of the card effect that forbids one of these units to enter. An empty id when no card does, for example because the
    /// scenario itself forbids it.</summary>
    public Guid forbiddenBy(QV_UnitStack units) =>
        modificators
            .list.FindLast(rule =>
                rule.effect == ModificatorEffectType.ForbidUnits
                && units.toUnit().Exists(unit => rule.refIds?.Contains(unit.id) == true && isForbidden(unit))
            )
            .originObjectId;

    public bool isForbidden(QV_UnitStack? units)
    {
        if (units == null || modificators.count == 0 && pForbiddenUnits == null)
            return false;
        foreach (var unit in units)
            if (isForbidden(unit))
                return true;
        return false;
    }

    public QV_UnitStack forbiddenUnits(QV_UnitStack? units) => new(units?.toUnit().FindAll(isForbidden));

    public bool allowsStackToHide(QV_UnitStack? stack)
    {
        if (stack == null)
            return false;
        foreach (var rule in modificators)
        {
            if (rule.effect != ModificatorEffectType.RegionForbidCamouflage || rule.refIds is not { } named)
                continue;
            foreach (var unit in stack)
                if (named.Contains(unit.id))
                    return false;
        }
        return true;
    }

    /// <summary>Whether units in `fromRegion` can embark on transports in this region.</summary>
    public EmbarkCasesType canEmbark(QV_Region? fromRegion, QV_UnitStack? units, QV_NationSide? forSide)
    {
        if (fromRegion == null || forSide == null || units is null or { isEmpty: true } || fromRegion.domain != DomainType.Land)
            return EmbarkCasesType.NotAuthorized;
        if (!hasAlliedUnit(forSide, false, false))
            return EmbarkCasesType.NoTransport;
        if (connectionWith(fromRegion) is not { } crossing || !crossing.hasPort() && crossing.naturalType != NaturalType.Beach)
            return EmbarkCasesType.NoValidConnection;
        return unitsAllied(forSide, false).canTransport(units) switch
        {
            TransportCasesType.Ok => EmbarkCasesType.Ok,
            TransportCasesType.NoTransport => EmbarkCasesType.NoTransport,
            TransportCasesType.NoTransportCapacity => EmbarkCasesType.NoTransportCapacity,
            _ => EmbarkCasesType.NotAuthorized,
        };
    }
}
