/*
 * Shows an alliance as a house in which each member has a pressable window. Show rebuilds the
 * windows from the member list, stores the number of places and asks for a new layout and repaint.
 * Measure, Arrange and Draw then take their geometry from Pavilion, and Measure and Draw share
 * windowCount, so the height fits the house that is painted. A MemberWindow paints its frame and
 * glass behind the face, which is a child node, and paints the highlight, sill and badge over it.
 */
namespace Vantrel.Game;

/// <summary>The house of an alliance, with a lit window for each member, and a dark one for each free place.</summary>
public sealed class AllianceHouse : Node
{
    Alliance alliance = new();
    int windowCount = ClubRules.MaxAllianceMembers;

    public AllianceHouse()
    {
        IsCached = true;
        Bleed = Space.Shadow;
        BlocksPointer = true;
    }

    /// <param name="open">Called with the member whose window in the alliance's house the manager has pressed.</param>
    public void Show(
        Alliance alliance,
        IReadOnlyList<AllianceMember> members,
        int ownTeamId,
        Action<AllianceMember> open
    )
    {
        this.alliance = alliance;
        // The old windows have to go first: a window's place follows from its index among the
        // children, so leftovers would push the new ones along.
        DestroyChildren();
        // Members beyond the limit still get a place. If the limit were 10, 7 members would give
        // 10 places, 3 of them dark, and 12 members would give 12.
        windowCount = Math.Max(ClubRules.MaxAllianceMembers, members.Count);
        foreach (var member in members)
            Add(new MemberWindow(member, member.User.TeamId == ownTeamId) { Pressed = () => open(member) });
        InvalidateLayout();
        Invalidate();
    }

    /// <summary>Turns on the lights in the windows, one after another.</summary>
    protected override void OnShown()
    {
        foreach (var (i, window) in Children.Index())
        {
            // Hidden before the fade is requested, so that a window stays dark during its delay.
            // The delay grows with the index: the third window (i = 2) waits .1 + 2 * .07 = .24.
            window.Alpha = 0;
            window.FadeTo(1, .25f, delay: .1f + i * .07f);
        }
    }

    protected override SKSize Measure(float available) => new(available, Pavilion.HeightOf(windowCount));

    protected override void Arrange()
    {
        foreach (var (i, window) in Children.Index())
        {
            // The index is the member's position in the list given to Show. Only the position and
            // width come from Pavilion; the height is the window's own, because its sill and texts
            // are laid out for it.
            var area = Pavilion.GetWindowArea(i);
            window.Place(area.Left, area.Top, area.Width, MemberWindow.WindowHeight);
        }
    }

    protected override void Draw(SKCanvas canvas) =>
        Panel.Paint(canvas, Bounds, Tone.Normal, background: (canvas, r) =>
            Pavilion.Draw(canvas, r, alliance.Name, alliance.Id, windowCount)
        );
}

/// <summary>A lit window that shows a member, and the points that they have contributed to the alliance.</summary>
public sealed class MemberWindow : Pressable
{
    public const float WindowHeight = 134;
    const float GlassSize = 90;

    static readonly SKColor light = new(0xFFFFE9B0);
    static readonly SKColor warm = new(0xFFFFC25E);

    readonly AllianceMember member;
    readonly bool own;
    readonly Picture face;

    public MemberWindow(AllianceMember member, bool own)
    {
        this.member = member;
        this.own = own;
        Name = member.User.UserName;
        Bleed = Space.Large;
        face = Add(new ManagerFace(member.User.ProfilePictureUrl));
    }

    /// <summary>
    /// Centres a square of 84 in the width: if W is 100, it starts at x = 8. It ends at y = 87,
    /// just under the upper edge of the sill at 86.
    /// </summary>
    protected override void Arrange() => face.Place((W - GlassSize + 6) / 2, 3, GlassSize - 6, GlassSize - 6);

    protected override void Draw(SKCanvas canvas)
    {
        const float Corner = 12;
        var frame = new SKRect(0, -3, W, GlassSize + 3);
        var frameFill = own
            ? Fill.Vertical(Palette.LimeLight, Palette.LimeDeep)
            : Fill.Vertical(SKColors.White, Palette.Muted.Lighten(.4f));
        canvas.DrawShadow(frame, Corner, light.WithOpacity(.75f), 30);
        canvas.DrawBox(frame, Corner, frameFill);
        canvas.DrawBox(frame.Grown(-5), 9, Fill.Vertical(light, warm));
    }

    protected override FocusOutline? FocusOutline => new(new(-4, -4, W + 4, WindowHeight), 12);

    protected override void DrawAboveChildren(SKCanvas canvas)
    {
        if (IsHovered || IsPressed)
        {
            // The same area as the glass in Draw: the frame from -3 to 93, shrunk by 5, gives 2 to
            // 88. Change both together, or the highlight will spill onto the frame.
            var glass = new SKRect(5, 2, W - 5, GlassSize - 2);
            canvas.DrawBox(glass, 9, SKColors.White.WithOpacity(IsPressed ? .3f : .16f));
        }
        var sill = new SKRect(-4, GlassSize - 4, W + 4, WindowHeight - 2);
        canvas.DrawBox(sill, 9, Palette.Night.WithOpacity(.82f));
        DrawName(canvas, sill.Top + 14);
        DrawPoints(canvas, sill.Top + 33);
        // The founder is checked first, so a member with both flags gets only the crown, as there
        // is one corner for a badge.
        if (member.IsFounder)
            DrawRole(canvas, Icon.Crown, Palette.Gold);
        else if (member.IsCofounder)
            DrawRole(canvas, Icon.Star, Palette.Muted);
    }

    void DrawName(SKCanvas canvas, float y)
    {
        string name = member.User.UserName;
        var style = TextStyles.TinyNote.WithColor(own ? Palette.Lime : Palette.Text);
        // The limit of W + 4 is 4 less than the width of the sill, which keeps the centred name
        // off its ends.
        var (fittedName, fittedStyle) = Texts.Fit(name, Player.Abbreviate(name), style, W + 4);
        canvas.DrawText(fittedName, W / 2, y, fittedStyle, .5f);
    }

    void DrawPoints(SKCanvas canvas, float y)
    {
        string points = Format.Number(member.ContributedPoints);
        var style = TextStyles.TinyLabel.WithColor(Palette.GoldLight) with { Spacing = 0 };
        // The star's position depends on the width of the number, so the two stay together. With W
        // = 100 and a number 40 wide, the number runs from 38 to 78 and the star is centred at 26.
        canvas.Star(W / 2 - Texts.MeasureWidth(points, style) / 2 - 4, y, 8, Palette.Gold);
        canvas.DrawText(points, W / 2 + 8, y, style, .5f);
    }

    /// <summary>Draws a badge in the upper right corner.</summary>
    void DrawRole(SKCanvas canvas, Icon icon, SKColor color)
    {
        const float Y = 3;
        float x = W - 4;
        canvas.DrawDisc(x, Y, 17, Palette.Ink);
        canvas.DrawDisc(x, Y, 14, color);
        canvas.DrawIcon(icon, x, Y, 20, Palette.Ink);
    }
}
