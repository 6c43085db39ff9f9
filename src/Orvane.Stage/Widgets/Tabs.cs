namespace Orvane.Stage;

/// <summary>Several pages in the same place, with a button for each.</summary>
public class Tabs : Column
{
    readonly Row buttons = new() { gap = 3 };
    readonly Node pages = new() { stretch = Stretch.Both };
    readonly ChoiceGroup group = new();

    public Tabs()
    {
        stretch = Stretch.Both;
        gap = 8;
        children.Add(buttons);
        children.Add(pages);
        group.changed = _ =>
        {
            showPage();
            changed?.Invoke(index);
        };
    }

    public int index
    {
        get => group.chosen is { } chosen ? buttons.children.IndexOf(chosen) : -1;
        set
        {
            for (int i = 0; i < buttons.children.Count; i++)
                ((Control)buttons.children[i]).chosen = i == value;
            showPage();
        }
    }

    /// <summary>Called when the user has opened another page.</summary>
    public Action<int>? changed { get; set; }

    /// <summary>Adds a page with a button for it. The page that is added first is open at the beginning.</summary>
    public Tabs with(string title, Node page, string? icon = null)
    {
        var tab = buttons.add(new Tab(title) { group = group, chosen = buttons.children.Count == 0 });
        if (icon != null)
            tab.children.Insert(0, new Image(icon) { isIcon = true, size = new(18) });
        page.visible = pages.children.Count == 0;
        pages.add(page);
        return this;
    }

    /// <summary>Adds a page that is created only when the user opens it for the first time.</summary>
    public Tabs with(string title, Func<Node> build) => with(title, new LatePage(build) { stretch = Stretch.Both });

    protected override void appeared()
    {
        base.appeared();
        showPage();
    }

    /// <summary>Shows a small mark beside the title of a page, for example because something on it is new. Null removes the mark.</summary>
    public void mark(int page, Node? sign) => ((Tab)buttons.children[page]).sign = sign;

    void showPage()
    {
        int open = index;
        for (int i = 0; i < pages.children.Count; i++)
            pages.children[i].visible = i == open;
        if (open >= 0 && pages.children[open] is LatePage page)
            page.open();
    }

    sealed class LatePage(Func<Node> build) : Node
    {
        public void open()
        {
            if (!hasChildren)
                add(build());
        }
    }

    sealed class Tab(string title) : Button(title)
    {
        protected override ControlStyle usualStyle => stage?.theme.tab ?? base.usualStyle;

        public Node? sign
        {
            set
            {
                field?.remove();
                field = value;
                if (value != null)
                    children.Add(value);
            }
        }
    }
}
