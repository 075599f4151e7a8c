namespace Vantrel.Game;

/// <summary>A place in the line-up: who has it, or that it is free. Pressing it frees it.</summary>
public sealed class LineupSlot : Pressable
{
    readonly PlayerPicture picture = new() { Width = 78, Height = 78 };
    readonly Label name = new("", Letter.SmallNote.Sized(15).In(Palette.Text)) { Height = 22 };
    Player? player;

    public LineupSlot()
    {
        Tip = () => new Hint("Tap a player in the list to give him this place.");
        Add(new Column { Gap = 2, Cross = Cross.Center, Children = [picture, name] });
    }

    public void Show(Player? player)
    {
        if (this.player == player) return;
        this.player = player;
        picture.Alpha = player == null ? 0 : 1;
        name.Text = player?.getLastName() ?? "";
        Invalidate();
        if (player == null) return;
        picture.Show(player);
        Scale = .7f;
        this.ScaleTo(1, .25f, Ease.Back);
    }

    protected override void Draw(SKCanvas canvas)
    {
        if (player != null) return;
        var r = SKRect.Create((W - 78) / 2, 0, 78, 78);
        canvas.Box(r, 16, Palette.Night.Faint(Hovered ? .3f : .45f));
        canvas.Outline(r, 16, Palette.Off.Faint(.6f));
        canvas.Icon(Icon.Plus, r.MidX, r.MidY, 34, Palette.Off);
    }

    protected override void DrawOver(SKCanvas canvas)
    {
        if (player != null && (Hovered || Held || Marked))
        {
            var r = SKRect.Create((W - 78) / 2, 0, 78, 78);
            canvas.Box(r, 16, Palette.Night.Faint(.5f));
            canvas.Icon(Icon.Close, r.MidX, r.MidY, 40, SKColors.White);
        }
    }
}
