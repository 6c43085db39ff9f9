namespace Orvane.Rules;

/// <summary>Selects those of the listed structures that have all required properties.</summary>
public sealed class StructureSelection
{
    public List<QV_Structure>? pStructures { get; private set; }
    public bool producesVP { get; private set; }
    public bool producesGold { get; private set; }
    public bool airport { get; private set; }
    public bool port { get; private set; }
    public bool fortified { get; private set; }

    public bool fromDictionary(Dictionary<string, object?>? dictionary)
    {
        if (dictionary == null)
            return false;
        pStructures = ParserUtil.createModelListFromDict<QV_Structure>(dictionary, "structuresIds");
        airport = ParserUtil.getBooleanFromDict(dictionary, "airport", false);
        fortified = ParserUtil.getBooleanFromDict(dictionary, "fortified", false);
        port = ParserUtil.getBooleanFromDict(dictionary, "port", false);
        producesVP = ParserUtil.getBooleanFromDict(dictionary, "producesVP", false);
        producesGold = ParserUtil.getBooleanFromDict(dictionary, "producesGold", false);
        return true;
    }

    public void updateIdModels(ScenarioController sc) => Placeholder.resolve(pStructures, id => sc.structures[id]);

    public QV_StructureList structures() => new(pStructures?.FindAll(passes));

    public int count => structures().count;

    bool passes(QV_Structure structure) =>
        (!airport || structure.isAirport)
        && (!fortified || structure.isFortification)
        && (!port || structure.isPort)
        && (!producesGold || structure.productionIncome != 0)
        && (!producesVP || structure.productionVictoryPoints != 0);

    public override string ToString() =>
        $"[StructureSelection: structures={pStructures?.Count}, producesVP={producesVP}, producedGold={producesGold}, airport={airport}, port={port}, fortfied{fortified}]";
}
