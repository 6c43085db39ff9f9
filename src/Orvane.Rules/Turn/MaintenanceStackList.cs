namespace Orvane.Rules;

/// <summary>The stacks of one domain for which upkeep has to be paid.</summary>
public sealed class MaintenanceStackList
{
    readonly List<MaintenanceStack> items = [];
    public MaintenanceStack? this[int index] => index >= 0 && index < items.Count ? items[index] : null;
    public IReadOnlyList<MaintenanceStack> toList => items;

    public int totalCost() => items.Sum(item => item.cost);

    public int totalUnpaid() => items.Where(item => !item.paid).Sum(item => item.cost);

    public bool paid() => items.TrueForAll(item => item.paid);

    public MaintenanceStack? maintenanceStackFor(QV_UnitStack? stack) =>
        stack == null || stack.isEmpty ? null : items.Find(item => item.stack.Equals(stack));

    public void setPaid(bool paid) => items.ForEach(item => item.paid = paid);

    public void add(MaintenanceStack item) => items.Add(item);
}
