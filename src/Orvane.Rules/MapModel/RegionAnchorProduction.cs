namespace Orvane.Rules;

/// <summary>The units that can be produced in the region, and those that were bought and wait for delivery.</summary>
public class RegionAnchorProduction : RegionAnchor
{
    public RegionAnchorProduction()
        : base(RegionAnchorType.Production) { }

    public QV_UnitStack? unitsInProduction { get; set; }

    /// <summary>The units that can be produced in the region. Units that can be produced everywhere need not be in this list.</summary>
    public QV_UnitStack? allowedProductionUnits { get; set; }

    public bool canProduce(QV_Unit? unit) => unit != null && (unit.produceEverywhere || (allowedProductionUnits?.contains(unit) ?? false));

    public void addProductible(QV_UnitStack? stack) => (allowedProductionUnits ??= new QV_UnitStack()).addUnit(stack);

    public bool removeProductible(QV_Unit? unit) =>
        unit is { produceEverywhere: false } && (allowedProductionUnits?.removeUnit(unit) ?? false);

    public void removeProductible(QV_UnitStack? stack)
    {
        foreach (var unit in stack?.toUnit() ?? [])
            removeProductible(unit);
    }

    public bool isProduced(QV_Unit? unit) => unitsInProduction?.contains(unit) ?? false;

    public void addProduction(QV_Unit unit) => (unitsInProduction ??= new QV_UnitStack()).addUnit(unit);

    public bool removeProduction(QV_Unit? unit) => unitsInProduction?.removeUnit(unit) ?? false;

    public int unitCount() => unitsInProduction?.count ?? 0;

    public void reset()
    {
        unitsInProduction?.clear();
        enabled = false;
    }

    public override Dictionary<string, object?> toDictionary()
    {
        var record = base.toDictionary();
        record["enabled"] = true;
        write("unitProduction", allowedProductionUnits);
        write("unitInProduction", unitsInProduction);
        return record;

        void write(string key, QV_UnitStack? units)
        {
            if (units is { isEmpty: false })
                record[key] = units.toList().ConvertAll(id => (object?)id);
        }
    }

    public override bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        if (dictionary == null || !base.fromDictionary(dictionary))
            return false;
        allowedProductionUnits = read("unitProduction") ?? allowedProductionUnits;
        unitsInProduction = read("unitInProduction") ?? unitsInProduction;
        return true;

        QV_UnitStack? read(string key)
        {
            if (ParserUtil.getFromDict<List<object?>>(dictionary, key) is not { } ids)
                return null;
            var units = new QV_UnitStack();
            units.fromList(ids);
            return units;
        }
    }

    public override void updateIdModels(ScenarioController sc)
    {
        unitsInProduction?.updateIdModels(sc);
        unitsInProduction?.setInProduction(true); // units do not save this themselves
        allowedProductionUnits?.updateIdModels(sc);
    }
}
