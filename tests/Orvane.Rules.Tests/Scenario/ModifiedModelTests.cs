namespace Orvane.Rules.Tests.Scenario;

public class ModifiedModelTests
{
    public static TheoryData<ModifiedModel> kinds =>
        [new QV_Region(), new QV_Structure(), new RegionConnection(), new QV_Nation(), new QV_NationSide(), new GoalVPVictoryCondition()];

    [Theory, MemberData(nameof(kinds), DisableDiscoveryEnumeration = true)]
    public void Loading_a_save_twice_adds_each_modifier_only_once(ModifiedModel model)
    {
        var bare = model.toDictionary();
        model.fromDictionary(bare);
        model.addModificator(Some.modificator(ModificatorEffectType.ForbidUnits, removable: false));
        var changed = model.toDictionary();

        for (int load = 0; load < 2; load++)
            model.fromDictionary(changed);
        Assert.Equal(1, model.modificators.count);

        model.fromDictionary(bare);
        Assert.Equal(0, model.modificators.count);
    }
}
