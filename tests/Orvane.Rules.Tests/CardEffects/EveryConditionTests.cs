using static Orvane.Rules.Tests.CardWar;

namespace Orvane.Rules.Tests;

/// <summary>Tests each kind of condition with pairs of cards in one hand. It is met for the first card of a pair but not for the
/// second, before and after loading.</summary>
public class EveryConditionTests : IDisposable
{
    readonly TestFolder folder = Some.folder();

    public void Dispose() => folder.Dispose();

    static readonly (string kind, string met, string unmet, bool inBattle)[] conditions =
    [
        ("BattleInZone", """ "zone": { "zoneType": "Regions", "regions": ["@March"] } """, """ "zone": $south """, true),
        (
            "BattleInZone",
            """ "anywhere": true, "onSpecTerrains": true, "terrainTypes": ["@Plain"] """,
            """ "anywhere": true, "onSpecTerrains": true, "terrainTypes": ["@Water"] """,
            true
        ),
        (
            "UnitInBattle",
            """ "unitSelection": { "combatUnits": ["@Hussars"] }, "operator": "AnyOption" """,
            """ "unitSelection": { "combatUnits": ["@Guard"] }, "operator": "AnyOption" """,
            true
        ),
        ("PlayerRole", """ "role": "Attacker" """, """ "role": "Defender" """, true),
        (
            "NationsInBattle",
            """ "nationIds": ["@Red"], "condition": "AnyOption" """,
            """ "nationIds": ["@Pink"], "condition": "AnyOption" """,
            true
        ),
        ("OpponentIdentity", """ "sideIds": ["@BlueSide"] """, """ "sideIds": ["@RedSide"] """, true),
        (
            "BesiegedStructure",
            """ "status": "MustBeFree", "structIds": ["@Castle"] """,
            """ "status": "MustBeBesieged", "structIds": ["@Castle"], "besiegerIds": ["@BlueSide"] """,
            false
        ),
        ("TurnNumber", """ "firstTurn": 3, "lastTurn": 3 """, """ "firstTurn": 4, "lastTurn": 9 """, false),
        ("TensionIndex", """ "minTI": 4, "maxTI": 4 """, """ "minTI": 5, "maxTI": 9 """, false),
        (
            "VPLevel",
            """ "sideId": "@RedSide", "inRange": true, "minVP": 10, "maxVP": 10 """,
            """ "sideId": "@RedSide", "inRange": true, "minVP": 11, "maxVP": 12 """,
            false
        ),
        (
            "VPLevel", // both sides have 10
            """ "sideId": "@RedSide", "compOp": "MoreEqualOtherSide", "compSideIds": ["@BlueSide"] """,
            """ "sideId": "@RedSide", "compOp": "MoreThanOtherSide", "compSideIds": ["@BlueSide"] """,
            false
        ),
        (
            "ResourceLevel",
            """ "sideId": "@RedSide", "resourceType": "Gold", "inRange": true, "minLevel": 50, "maxLevel": 50 """,
            """ "sideId": "@RedSide", "resourceType": "Gold", "inRange": true, "minLevel": 1, "maxLevel": 2 """,
            false
        ),
        (
            "UnitExistence",
            """ "unitSelection": { "combatUnits": ["@Guard"] }, "operator": "AllOptions", "withLocCondition": true, "locType": "Regions", "zone": $north """,
            """ "unitSelection": { "combatUnits": ["@Guard"] }, "operator": "AllOptions", "withLocCondition": true, "locType": "Regions", "zone": $south """,
            false
        ),
        ("StructureExistence", """ "structIds": ["@Castle"] """, """ "structIds": ["@Tower"] """, false),
        ("PlayedCards", """ "cardIds": ["@Top"], "operator": "NoneOption" """, """ "cardIds": ["@Top"] """, false),
        (
            "MapControl",
            """ "sideId": "@RedSide", "locType": "Regions", "zone": $north """,
            """ "sideId": "@RedSide", "locType": "Regions", "zone": $south """,
            false
        ),
        (
            "MapControl",
            """ "sideId": "@RedSide", "locType": "Structures", "structures": ["@Castle"] """,
            """ "sideId": "@RedSide", "locType": "Structures", "structures": ["@Citadel"] """,
            false
        ),
    ];

    // The condition Victory can never fail.
    [Fact]
    public void Every_kind_of_condition_is_tested() =>
        Assert.Equal(["Victory"], EnumTypes.toString<CardConditionType>(excludeNone: true).Except(conditions.Select(one => one.kind)));

    public static TheoryData<string> kinds() => [.. conditions.Select(one => one.kind).Distinct()];

    [Theory, MemberData(nameof(kinds))]
    public async Task A_card_can_be_played_when_its_condition_is_met(string kind)
    {
        var pairs = conditions.Where(one => one.kind == kind).ToList();
        bool inBattle = pairs[0].inBattle;
        var phase = inBattle ? GamePhaseType.Battle : GamePhaseType.Income;
        var cards = pairs.SelectMany((pair, i) => new[] { conditional($"Yes{i}", pair.met), conditional($"No{i}", pair.unmet) });
        var sc = begin(folder, [.. cards, inDeck("Top")]);
        await enter(sc, 3, "Red", phase);
        Assert.Equal(pairs.Select((_, i) => $"Yes{i}"), playable());

        sc = saveAndLoad(folder, sc);
        Assert.Equal(pairs.Select((_, i) => $"Yes{i}"), playable());

        IEnumerable<string> playable()
        {
            var red = sc.players.with("Red")!;
            sc.cards.updatePlayableCards(red, sc, inBattle ? fight(sc) : null, phase);
            return red.cardsInHand.Where(card => card.isPlayable).Select(card => card.name);
        }

        string conditional(string name, string parameters) =>
            card(name, "Red", $"{phase}", effect("CE_Null"))
                .Replace(
                    "\"effects\":",
                    $$""" "conditions": [{ "type": "CC_{{kind}}", "conditionParameters": { {{withCommon(parameters)}} } }], "effects":"""
                );
    }

    [Theory]
    [InlineData("Red", "Blue", true)]
    [InlineData("Blue", "Green", false)] // Red has lost it before, and the others now fight over it
    public void A_siege_condition_counts_only_sieges_of_the_players_structures(string owner, string besieger, bool isMet)
    {
        var sc = Some.war("Red", "Blue", "Green");
        var castle = Some.structure(sc, Some.region(sc, "Hill", side(besieger)), fort: true);
        castle.nation = side(owner)[0];
        castle.setSiege(true);
        var condition = new BesiegedStructureCond();
        condition.fromDictionary(
            new()
            {
                ["structIds"] = new List<object?> { $"{castle.id}" },
                ["operator"] = "AnyOption",
                ["besiegerIds"] = new List<object?> { $"{side("Blue").id}", $"{side("Green").id}" },
            }
        );
        condition.updateIdModels(sc);

        Assert.Equal(isMet, condition.evaluate(side("Red"), sc, null));

        QV_NationSide side(string name) => sc.nationSides.Single(one => one.name == name);
    }
}
