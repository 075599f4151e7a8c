/*
 * Keeps one tab of a row chosen and tells listeners when that changes. Presses and the arrow keys
 * both end in Choose, which stores the number, repaints the tabs and raises Changed. Each Tab
 * reads Chosen from its row when it draws, so it has no state of its own to keep in step.
 */
namespace Vantrel.Look;

/// <summary>Ways to look at the same page; the chosen one is lit.</summary>
public sealed class Tabs : Row
{
    public Tabs(params (string Text, Icon Icon)[] tabs)
    {
        (Height, Padding, Cross, Kept) = (88, Space.Tiny, Cross.Stretch, true);
        for (int i = 0; i < tabs.Length; i++)
        {
            // The loop's variable is shared by all the lambdas, so without this copy each press
            // would choose tabs.Length.
            int number = i;
            Add(new Tab(this, tabs[i].Text, tabs[i].Icon) { Name = tabs[i].Text, Grow = 1, Pressed = () => Choose(number) });
        }
    }

    public int Chosen { get; private set; }

    /// <summary>Tells the newly chosen tab's number.</summary>
    public event Action<int>? Changed;

    /// <summary>
    /// The number must be that of an existing tab, because Tab.Draw uses it as an index. Choosing
    /// the same tab again does nothing, and with tell false the row changes without raising
    /// Changed.
    /// </summary>
    public void Choose(int tab, bool tell = true)
    {
        if (Chosen == tab) return;
        Chosen = tab;
        foreach (var child in Children) child.Invalidate();
        if (tell) Changed?.Invoke(tab);
    }

    protected override void Draw(SKCanvas canvas) => Panel.Paint(canvas, Box, Tone.Well);

    protected override bool OnKey(KeyPress key)
    {
        // Other keys give -1, as does Left on the first tab, so they are left unhandled and the
        // ends don't wrap round.
        int to = key.Key switch { Key.Left => Chosen - 1, Key.Right => Chosen + 1, _ => -1 };
        if (to < 0 || to >= Children.Count) return false;
        Choose(to);
        Screen?.Focus.Set(Children[to], byKey: true);
        return true;
    }

    sealed class Tab(Tabs tabs, string text, Icon icon) : Pressable
    {
        protected override void Draw(SKCanvas canvas)
        {
            bool on = tabs.Children[tabs.Chosen] == this;
            if (on || Hovered)
            {
                canvas.Box(Box, 19, on ? Fill.Down(Palette.RaisedTop, Palette.RaisedLow) : SKColors.White.Faint(.06f));
                canvas.Outline(Box, 19, Fill.Down(SKColors.White.Faint(.35f), SKColors.White.Faint(.06f)));
            }
            if (on) canvas.Box(new SKRect(W / 2 - 22, H - 5, W / 2 + 22, H), 2.5f, Palette.Lime);
            if (Focused && Screen!.Focus.ByKey) canvas.Outline(Box, 19, SKColors.White, 3);
            canvas.Icon(icon, W / 2, 25, 30, on ? Palette.Lime : Palette.Quiet);
            var (shown, style) = Texts.Fit(text, Letter.Label.In(on ? Palette.Text : Palette.Quiet) with { Capitals = false, Spacing = 0 }, W - 8);
            canvas.Text(shown, W / 2, H - 21, style, .5f);
        }
    }
}
