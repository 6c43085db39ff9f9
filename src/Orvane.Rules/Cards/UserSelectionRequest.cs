namespace Orvane.Rules;

/// <summary>Asks a side to choose some items. Their number must be between a minimum and a maximum.</summary>
public abstract partial class UserSelectionRequest(SelectionRequestType type) : Question
{
    public SelectionRequestType type { get; protected set; } = type;
    public int minSelectedItems { get; protected set; }
    public int maxSelectedItems { get; protected set; }

    /// <summary>The side that chooses. Null for the side of the current player.</summary>
    public QV_NationSide? selectingSide { get; set; }

    /// <summary>Whether only items inside the places chosen in the previous request are offered.</summary>
    public bool filterWithPrevSelection { get; protected set; }
    public string title { get; protected set; } = "";

    public abstract IList? getSelectableItems();
    public abstract IList getSelection();
    public abstract bool selectItem(object? item);
    public abstract bool unselectItem(object? item);
    public abstract bool isSelected(object? item);
    public abstract void selectAllItems();

    public int numSelected => getSelection().Count;
    public int numSelectable => getSelectableItems()?.Count ?? 0;
    public bool isFull => numSelected == maxSelectedItems;
    public bool hasEnoughItems =>
        (getSelectableItems() is { } items && numSelected == items.Count)
        || (numSelected >= minSelectedItems && numSelected <= maxSelectedItems);
    public override bool isAnswered => hasEnoughItems;

    public override void answerAtOnce() => selectRandomItems(maxSelectedItems);

    public bool selectFirstItem() => numSelectable > 0 && selectItem(getSelectableItems()![0]);

    /// <summary>Adapts the limits to the items: at least one must be chosen if there are any, and never more than there are.</summary>
    public void fixMinAndMax()
    {
        minSelectedItems = Math.Min(Math.Max(minSelectedItems, 1), numSelectable);
        maxSelectedItems = Math.Min(Math.Max(maxSelectedItems, minSelectedItems), numSelectable);
    }

    public virtual void filterSelectableUnits(IList? filterList) => fixMinAndMax();

    public override string ToString() =>
        $"[UserSelectionRequest: type={type}, minSelectedItems={minSelectedItems}, maxSelectedItems={maxSelectedItems}, "
        + $"selectingSide={selectingSide}, filterWithPrevSelection={filterWithPrevSelection}, hasEnoughItems={hasEnoughItems}, "
        + $"isFull={isFull}, numSelected={numSelected}, numSelectable={numSelectable}]";
}

/// <summary>A request whose items all have the same type.</summary>
public abstract class UserSelectionRequest<T> : UserSelectionRequest
    where T : class
{
    public List<T>? selectableItems { get; protected set; }
    public List<T> selection { get; } = [];

    protected UserSelectionRequest(SelectionRequestType type)
        : base(type) { }

    protected UserSelectionRequest(
        SelectionRequestType type,
        List<T>? items,
        QV_NationSide? side,
        int min,
        int max,
        string? title,
        bool filter = false
    )
        : base(type)
    {
        (minSelectedItems, maxSelectedItems) = (min, max);
        selectableItems = items;
        selectingSide = side;
        this.title = title ?? "";
        fixMinAndMax();
        filterWithPrevSelection = filter;
    }

    public override IList? getSelectableItems() => selectableItems;

    public override IList getSelection() => selection;

    /// <summary>Whether both parameters stand for the same item.</summary>
    protected virtual bool same(T one, T other) => one.Equals(other);

    bool holds(List<T>? list, T item) => list != null && list.Exists(one => same(one, item));

    public override bool selectItem(object? item)
    {
        if (isFull || item is not T wanted || (selectableItems != null && !holds(selectableItems, wanted)) || holds(selection, wanted))
            return false;
        selection.Add(wanted);
        return true;
    }

    public override bool unselectItem(object? item) =>
        item is T wanted && selection.FindIndex(one => same(one, wanted)) is >= 0 and var index && removeAt(index);

    bool removeAt(int index)
    {
        selection.RemoveAt(index);
        return true;
    }

    public override bool isSelected(object? item) => item is T wanted && holds(selection, wanted);

    public bool removeSelectableItem(T item) => selectableItems?.Remove(item) == true;

    public override void selectAllItems()
    {
        selection.Clear();
        selection.AddRange(selectableItems ?? []);
    }
}
