namespace Orvane.Rules;

public partial class QV_NationSide
{
    readonly Dictionary<QV_NationSide, NationRelation> relations = [];

    public NationRelationType relationTypeWithSide(QV_NationSide nationSide) =>
        nationSide == this ? NationRelationType.Self
        : relations.TryGetValue(nationSide, out var relation) ? relation.type
        : SharedData.defaultNationRelation;

    public List<QV_NationSide> sidesInRelationWith(NationRelationType type) =>
        [.. relations.Where(entry => entry.Value.type == type).Select(entry => entry.Key)];
}
