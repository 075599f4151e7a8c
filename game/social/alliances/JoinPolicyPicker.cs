/*
 * Offers two toggles in one group, whose selected index is the only record of the choice. IsOpen
 * translates that index to a bool, and RegistrationType translates the bool to the server's text,
 * so both forms agree. Changed passes its subscribers on to the group. Each PolicyToggle paints
 * its own door, and dims it while it isn't selected.
 */
namespace Vantrel.Game;

/// <summary>Selects how clubs join an alliance: freely, or with the consent of its founders.</summary>
public sealed class JoinPolicyPicker : ToggleRow
{
    readonly ToggleGroup group = new();

    public JoinPolicyPicker()
    {
        Gap = Space.Medium;
        // The order matters: IsOpen takes index 0 for the open policy, so this toggle must be
        // added before the other.
        Add(new PolicyToggle("Open to all", open: true) { Grow = 1, Group = group });
        Add(new PolicyToggle("By request", open: false) { Grow = 1, Group = group });
        IsOpen = true;
    }

    public event Action<int>? Changed
    {
        add => group.Changed += value;
        remove => group.Changed -= value;
    }

    public bool IsOpen
    {
        get => group.SelectedIndex == 0;
        set => group.SelectedIndex = value ? 0 : 1;
    }

    /// <summary>The selection as the server names it: OPEN or REQUEST.</summary>
    public string RegistrationType
    {
        get => IsOpen ? "OPEN" : "REQUEST";
        // Only the exact text OPEN selects the open policy. Any other text, such as "open" or an
        // empty one, selects REQUEST.
        set => IsOpen = value == "OPEN";
    }

    sealed class PolicyToggle : Toggle
    {
        readonly string text;
        readonly bool open;

        public PolicyToggle(string text, bool open)
        {
            this.text = text;
            this.open = open;
            Name = text;
            IsCached = true;
            Bleed = Space.Medium;
            Height = 178;
        }

        protected override FocusOutline? FocusOutline => new(Bounds, Space.Corner);

        protected override void Draw(SKCanvas canvas)
        {
            if (IsOn)
                canvas.DrawShadow(Bounds, Space.Corner, Palette.Lime.WithOpacity(.35f), 18);
            Panel.Paint(canvas, Bounds, Tone.Normal, background: DrawHouse);
            canvas.DrawOutline(Bounds, Space.Corner, IsOn ? Palette.Lime : Palette.Edge, IsOn ? 4 : 1.5f);
            var textStyle = TextStyles.SmallName.WithSize(19).WithColor(IsOn ? Palette.Lime : Palette.Muted);
            canvas.DrawText(text, W / 2, H - 20, textStyle, .5f);
        }

        /// <summary>Draws the door of the alliance's house, open or closed, above a dark strip for the text.</summary>
        void DrawHouse(SKCanvas canvas, SKRect r)
        {
            const float TextHeight = 40;
            canvas.DrawBox(r, 0, Pavilion.Evening);
            canvas.DrawBox(r with { Top = r.Bottom - 52 }, 0, Pavilion.Grass);
            // The door ends 4 above the text strip and reaches 8 into the grass, so these heights
            // have to change together.
            Doorway.Draw(canvas, new SKRect(r.Left, r.Top + 8, r.Right, r.Bottom - 44), open);
            canvas.DrawBox(r with { Top = r.Bottom - TextHeight }, 0, Palette.Night.WithOpacity(.8f));
            // Painted last to dim the whole picture, but the text stays bright because Draw adds
            // it after the panel.
            if (!IsOn)
                canvas.DrawBox(r, 0, Palette.Night.WithOpacity(IsHovered ? .2f : .42f));
        }
    }
}
