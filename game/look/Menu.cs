/*
 * Builds a bar with one entry for each of Places, in the same order, so the index in Places, the
 * child index and the number sent by Pressed agree. Pressing an entry only raises the event; the
 * lit entry changes when Chosen is set. Each entry redraws itself when its state changes.
 */
namespace Vantrel.Look;

/// <summary>The way to the five main places.</summary>
public sealed class Menu : Row
{
    public static readonly (string Name, Icon Icon)[] Places =
    [
        ("Home", Icon.HomeVariant), ("Squad", Icon.TshirtCrew), ("Tournament", Icon.Trophy), ("Shop", Icon.Store), ("Menu", Icon.Menu),
    ];

    public Menu(int chosen = 0)
    {
        (Height, Cross, Kept, Bleed, Solid) = (Space.Menu, Cross.Stretch, true, Space.Shadow, true);
        for (int i = 0; i < Places.Length; i++)
        {
            // The loop shares one i among its lambdas, so without this copy each entry would send
            // 5, the value after the loop.
            int number = i;
            // The Pressed being set belongs to the entry; the one inside the lambda is the menu's
            // event, read at the time of the press.
            Add(new Entry(Places[i].Name, Places[i].Icon) { Name = Places[i].Name, Grow = 1, Lit = i == chosen, Pressed = () => Pressed?.Invoke(number) });
        }
    }

    /// <summary>Tells the number of the place that the manager wants to go to.</summary>
    public event Action<int>? Pressed;

    /// <summary>
    /// A number outside the list, such as -1, leaves no entry lit.
    /// </summary>
    public int Chosen { set { for (int i = 0; i < Places.Length; i++) At(i).Lit = i == value; } }

    public void ShowNews(int place, int count) => At(place).News = count;

    /// <summary>A place that isn't open to the manager yet; pressing it still tells.</summary>
    public void Close(int place, bool closed) => At(place).Closed = closed;

    /// <summary>
    /// Relies on the entries being the first children, in the order of Places; a child inserted
    /// before them would shift the numbers or break the cast.
    /// </summary>
    Entry At(int place) => (Entry)Children[place];

    protected override void Draw(SKCanvas canvas)
    {
        canvas.Shadow(Box, 0, Palette.Night.Faint(.8f), 30, -6);
        canvas.Box(Box, 0, Fill.Down(Palette.PanelTop, Palette.PanelLow.Darker(.25f)));
        canvas.Box(new SKRect(0, 0, W, 2), 0, SKColors.White.Faint(.2f));
    }

    sealed class Entry(string name, Icon icon) : Pressable
    {
        public bool Lit { get; set { field = value; Invalidate(); } }
        public int News { get; set { field = value; Invalidate(); } }
        public bool Closed { get; set { field = value; Invalidate(); } }

        protected override void Draw(SKCanvas canvas)
        {
            float x = W / 2;
            var light = new SKRect(x - 44, 14, x + 44, 66);
            if (Lit) canvas.Box(light, 26, Fill.Down(Palette.LimeLight, Palette.LimeDeep));
            else if (Hovered || Held) canvas.Box(light, 26, SKColors.White.Faint(Held ? .18f : .1f));
            if (Focused && Screen!.Focus.ByKey) canvas.Outline(light.Grown(3), 29, SKColors.White, 3);
            // Closed dims only an unlit entry, as Lit takes precedence in both colours below; the
            // lock is drawn either way.
            var off = Closed ? Palette.Off.Faint(.7f) : Palette.Quiet;
            canvas.Icon(icon, x, 40, 40, Lit ? Palette.Ink : off);
            canvas.Text(name, x, 87, Letter.Note.In(Lit ? Palette.Text : off), .5f);
            if (Closed) canvas.Icon(Icon.Lock, x + 26, 26, 24, Palette.Quiet);
            if (News > 0) RedDot.Paint(canvas, x + 24, 22, News);
        }
    }
}
