namespace Orvane.Rules.Tests;

public class ModificatorListTests
{
    static readonly Guid card = Guid.Parse("3f2a9c01-0000-4000-8000-000000000001");

    static Modificator bonus(string description, bool removable = true, Guid origin = default) =>
        new(
            ModificatorEffectType.MoveModifier,
            ModificatorType.Bonus,
            ModificatorDurationType.EndOfTurn,
            description,
            2,
            GamePhaseType.LandMovement,
            origin,
            false
        )
        {
            removable = removable,
        };

    [Theory]
    [InlineData("effect", false, "B")]
    [InlineData("effect", true, "")]
    [InlineData("phase", false, "B")]
    [InlineData("origin", false, "AB")]
    [InlineData("nobody's origin", true, "ABC")]
    [InlineData("without origin", true, "C")]
    [InlineData("like C", false, "AB")]
    [InlineData("like the fixed one", false, "ABC")]
    [InlineData("everything", false, "B")]
    public void Fixed_modifiers_are_removed_only_by_force(string what, bool force, string left)
    {
        var list = new ModificatorList();
        list.add(bonus("A"));
        list.add(bonus("B", removable: false));
        list.add(bonus("C", origin: card));

        switch (what)
        {
            case "effect":
                list.remove(ModificatorEffectType.MoveModifier, force);
                break;
            case "phase":
                list.remove(GamePhaseType.LandMovement, force);
                break;
            case "origin":
                list.remove(card, force);
                break;
            case "nobody's origin":
                list.remove(Guid.Empty, force);
                break;
            case "without origin":
                list.removeWithOrigin(Guid.Empty, force);
                break;
            case "like C":
                list.remove(bonus("another", origin: card), force);
                break;
            case "like the fixed one":
                list.remove(bonus("another", removable: false, origin: card), force);
                break;
            case "everything":
                list.clear(force);
                break;
        }

        Assert.Equal(left, string.Concat(list.Select(entry => entry.description)));
    }

    [Fact]
    public void Saved_modifiers_are_loaded_unchanged()
    {
        var list = new ModificatorList();
        list.add(
            new Modificator(
                ModificatorEffectType.SetLocomotionType,
                ModificatorType.Alteration,
                ModificatorDurationType.NextPhase,
                "rails torn up",
                1.5,
                GamePhaseType.Supply,
                card,
                true
            )
            {
                refIds = [card],
                strings = ["Rail", "Road"],
                turn = 7,
                removable = false,
            }
        );
        list.add(default(Modificator));

        var copy = new ModificatorList();
        Assert.True(copy.fromDictionary(list.toDictionary()));

        Assert.Equal(ParserUtil.encode(list.toDictionary()), ParserUtil.encode(copy.toDictionary()));
        Assert.Equal((1.5, 7, false, "Road"), (copy[0].value, copy[0].turn, copy[0].removable, copy[0].getString(1)));
        Assert.Equal(
            """{"bonusList":[{"isInternal":false,"removable":false,"turn":0}]}""",
            ParserUtil.encode(listOf(default).toDictionary())
        );
        Assert.Empty(new ModificatorList().toDictionary());

        static ModificatorList listOf(Modificator one)
        {
            var list = new ModificatorList();
            list.add(one);
            return list;
        }
    }
}
