namespace Orvane.Rules;

public partial class RegionConnectionController : CoreController
{
    public RegionConnection[]? connections { get => throw new NotImplementedException(); set => throw new NotImplementedException(); }
    public RegionConnection[]? toArray => throw new NotImplementedException();
    public int count => throw new NotImplementedException();
    public RegionConnection? this[int index] => throw new NotImplementedException();
    public RegionConnection? this[Guid id] => throw new NotImplementedException();
    public RegionConnection? this[QV_Region a, QV_Region b] => throw new NotImplementedException();
    public List<RegionConnection>? this[QV_Region? region] => throw new NotImplementedException();
    public List<RegionConnection>? connectionsFor(QV_Region? region) => throw new NotImplementedException();
    public void reset() => throw new NotImplementedException();
}
