namespace Orvane.Rules;

public abstract partial class CardCondition
{
    /// <summary>The class for each kind of condition in the cards file.</summary>
    public static IReadOnlyDictionary<CardConditionType, Func<CardCondition>> cardConditionsTypeMapping { get; } =
        KindTable.complete(
            CardConditionType.None,
            new Dictionary<CardConditionType, Func<CardCondition>>
            {
                [CardConditionType.BattleInZone] = () => new BattleInZoneCond(),
                [CardConditionType.UnitInBattle] = () => new UnitsInBattleCond(),
                [CardConditionType.PlayerRole] = () => new PlayerRoleCond(),
                [CardConditionType.Victory] = () => new VictoryCond(),
                [CardConditionType.NationsInBattle] = () => new NationsInStackCond(),
                [CardConditionType.OpponentIdentity] = () => new OpponentIdentityCond(),
                [CardConditionType.BesiegedStructure] = () => new BesiegedStructureCond(),
                [CardConditionType.TurnNumber] = () => new TurnNumberCond(),
                [CardConditionType.TensionIndex] = () => new TensionIndexCond(),
                [CardConditionType.VPLevel] = () => new VPLevelCond(),
                [CardConditionType.ResourceLevel] = () => new ResourceLevelCond(),
                [CardConditionType.UnitExistence] = () => new UnitExistenceCond(),
                [CardConditionType.StructureExistence] = () => new StructureExistenceCond(),
                [CardConditionType.PlayedCards] = () => new PlayedCardsCond(),
                [CardConditionType.MapControl] = () => new MapControlCond(),
            }
        );

    public static CardCondition? create(CardConditionType kind) => cardConditionsTypeMapping.GetValueOrDefault(kind)?.Invoke();
}
