namespace Orvane.Rules;

public partial class QV_NationSide
{
    readonly Dictionary<QV_NationSide, NationRelation> relations = [];

    public void setRelationWithNation(QV_NationSide? nationSide, NationRelation relation)
    {
        if (nationSide is not null) relations[nationSide] = relation;
    }

    public void setRelationWithNation(QV_NationSide? nationSide, NationRelationType relation, int turn) =>
        setRelationWithNation(nationSide, new NationRelation(relation, turn));

    public bool isInWarWithNation(QV_NationSide nationSide) => hasRelation(nationSide, NationRelationType.Enemy);
    public bool isAlliedWithNation(QV_NationSide nationSide) => hasRelation(nationSide, NationRelationType.Allied);
    public bool isNeutralWithNation(QV_NationSide nationSide) => hasRelation(nationSide, NationRelationType.Neutral);

    bool hasRelation(QV_NationSide nationSide, NationRelationType type) =>
        relations.TryGetValue(nationSide, out var relation) && relation.type == type;

    public NationRelationType relationTypeWithSide(QV_NationSide nationSide) =>
        nationSide == this ? NationRelationType.Self
        : relations.TryGetValue(nationSide, out var relation) ? relation.type
        : SharedData.defaultNationRelation;

    /// <summary>Undefined since turn 0 for none, for the side itself and for a side without an entry.</summary>
    public NationRelation relationWithSide(QV_NationSide? nationSide) =>
        nationSide is null || nationSide == this ? default : relations.GetValueOrDefault(nationSide);

    public int relationTurnWithSide(QV_NationSide? nationSide) => relationWithSide(nationSide).turn;

    public List<QV_NationSide> sidesInRelationWith(NationRelationType type) =>
        [.. relations.Where(entry => entry.Value.type == type).Select(entry => entry.Key)];

    public void clearRelations() => relations.Clear();
}
