namespace Orvane.Rules;

public partial class TheaterController : CoreController
{
    public List<QV_Theater> toList => throw new NotImplementedException();
    public int count => throw new NotImplementedException();
    public QV_Theater? this[int index] => throw new NotImplementedException();
    public QV_Theater? this[Guid id] => throw new NotImplementedException();
    public QV_Theater? this[string name] => throw new NotImplementedException();
    public List<QV_Theater> this[QV_Region region] => throw new NotImplementedException();
    public void addTheater(QV_Theater? theater) => throw new NotImplementedException();
    public void reset() => throw new NotImplementedException();
}
