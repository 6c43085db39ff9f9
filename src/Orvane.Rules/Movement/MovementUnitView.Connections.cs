namespace Orvane.Rules;

public partial class MovementUnitView
{
    string? refusalKey,
        refusalText;
    (QV_Region from, QV_Region to)? withoutWay;

    /// <summary>The reason why the stack cannot use the connection that was checked last, as text for the player.</summary>
    public string? lastError =>
        refusalText
        ?? (
            withoutWay is var (from, to) ? L.str($"Movement_No_Way_{moveDomain}", L.str(from.name), L.str(to.name))
            : refusalKey == null ? null
            : L.str(refusalKey)
        );

    /// <summary>Whether the path can continue into the region from the last region that the stack can reach.</summary>
    public bool hasValidConnections(QV_Region? region)
    {
        (refusalText, withoutWay) = (null, null);
        if (lastValidItem is not { } origin || region == null)
            return false;
        if (origin.connectionWith(region) is { } crossing)
            return canPassThrough(crossing, moveDomain, origin);
        if (moveDomain is DomainType.Land or DomainType.Sea)
            withoutWay = (origin, region);
        return refuse("Movement_No_Valid_Connection");
    }

    /// <summary>Whether the stack may use the connection, coming from `origin`.</summary>
    public bool canPassThrough(RegionConnection? connection, DomainType domain, QV_Region? origin)
    {
        if (connection is not { regionA: { playable: true } a, regionB: { playable: true } b })
            return refuse("Movement_No_Valid_Connection");
        if (connection.isOneWay && origin != (connection.connectionDirection == ConnectionDirectionType.AtoB ? a : b))
            return refuse("Movement_Connection_Wrong_Way");
        if (isBanned(connection, domain))
            return false;

        return domain switch
        {
            DomainType.Air or DomainType.Space => true,
            not (DomainType.Land or DomainType.Sea) => refuse("Movement_No_Valid_Connection"),
            _ when connection.naturalType == NaturalType.Aerial => refuse("Movement_Invalid_AerialConnection"),
            DomainType.Sea => connection.naturalType == NaturalType.Sea
                || connection.hasPort() && connection.hasDomain(DomainType.Land, DomainType.Sea)
                || refuse("Movement_Sea_Invalid_NaturalType_Land"),
            _ when connection.naturalType == NaturalType.Sea => refuse("Movement_Land_Invalid_NaturalType_Sea"),
            _ => stack?.acceptsLocomotionType(connection.locomotionType) != false || refuse("Movement_Land_Forbidden_LocomotionType"),
        };
    }

    // The text is looked up only when somebody reads it: the path finder calls this thousands of times.
    bool refuse(string key)
    {
        (refusalKey, refusalText) = (key, null);
        return false;
    }

    /// <summary>Whether a card closes the connection. Only cards against the side whose turn it is count, whichever side owns the
    /// stack.</summary>
    bool isBanned(RegionConnection connection, DomainType domain)
    {
        if (connection.modificators.count == 0 || GM.currentSide is not { } side)
            return false;
        var ban = Modificator.getConnectionNoMoveEffectForDomain(domain);
        foreach (var rule in connection.modificators)
            if (ban != ModificatorEffectType.None && rule.effect == ban && rule.refIds?.Contains(side.id) == true)
            {
                // Build the text now, in the reader's language, because the card may have been played in another language.
                refusalText = GM.cards.cardWithEffectId(rule.originObjectId) is { } card
                    ? $"{L.str($"CardModificator_{ban}")} ({L.str(card.name)})"
                    : L.str(rule.description);
                return true;
            }
        return false;
    }
}
