/*
 * Switches between two looks, depending on whether a player is set. Only Show changes that player,
 * along with the picture and name; Draw then paints the free place, and DrawOver the cross on a
 * taken one. A press clears nothing by itself: the place becomes free when Show gets null.
 */
namespace Vantrel.Game;

/// <summary>A place in the line-up: who has it, or that it is free. Pressing it frees it.</summary>
public sealed class LineupSlot : Pressable
{
    const float Side = 78, Round = 16;

    readonly PlayerPicture picture = new() { Width = Side, Height = Side };
    readonly Label name = new("", Letter.SmallNote.Sized(15).In(Palette.Text)) { Height = 22 };
    Player? player;

    public LineupSlot()
    {
        Tip = () => new Hint("Tap a player in the list to give him this place.");
        Add(new Column { Gap = 2, Cross = Cross.Center, Children = [picture, name] });
    }

    /// <summary>
    /// Centred in the width: in a slot 98 wide, the square starts at 10.
    /// </summary>
    SKRect Frame => SKRect.Create((W - Side) / 2, 0, Side, Side);

    public void Show(Player? player)
    {
        // Showing the same player again does nothing, so a refresh doesn't replay the entrance
        // below.
        if (this.player == player) return;
        this.player = player;
        picture.Alpha = player == null ? 0 : 1;
        name.Text = player?.getLastName() ?? "";
        Invalidate();
        // A freed place skips the entrance; its old picture stays set, unseen at alpha 0.
        if (player == null) return;
        picture.Show(player);
        Scale = .7f;
        this.ScaleTo(1, .25f, Ease.Back);
    }

    protected override void Draw(SKCanvas canvas)
    {
        if (player != null) return;
        canvas.Box(Frame, Round, Palette.Night.Faint(Hovered ? .3f : .45f));
        canvas.Outline(Frame, Round, Palette.Off.Faint(.6f));
        canvas.Icon(Icon.Plus, Frame.MidX, Frame.MidY, 34, Palette.Off);
    }

    protected override void DrawOver(SKCanvas canvas)
    {
        if (player == null || !(Hovered || Held || Marked)) return;
        canvas.Box(Frame, Round, Palette.Night.Faint(.5f));
        canvas.Icon(Icon.Close, Frame.MidX, Frame.MidY, 40, SKColors.White);
    }
}
