namespace Vantrel.Game;

/// <summary>
/// What lies above all pages: a box on a shade. It comes from near and leaves towards the manager, also while the game
/// stands still.
/// </summary>
public abstract class PopupView : View
{
    const float Near = 1.3f, Faint = .5f, Moving = .22f;

    protected PopupView()
    {
        (Modal, InRealTime) = (true, true);
        Dismissed = Leave;
        Add(new Shade(this));
    }

    /// <summary>What a tap beside the box and Escape do; none: the manager has to choose in the box.</summary>
    public Action? Dismissed { get; set; }

    public void Leave()
    {
        if (Untouchable || Destroyed) return;
        Untouchable = true;
        this.ScaleTo(Near, Moving);
        this.FadeTo(Faint, Moving).Then(Destroy);
    }

    protected override void OnStart()
    {
        base.OnStart();
        (Scale, Alpha) = (Near, Faint);
        this.ScaleTo(1, Moving);
        this.FadeTo(1, Moving);
    }

    protected override void Arrange()
    {
        var (shade, box) = (Children[0], Children[1]);
        shade.Place(0, 0, W, H);
        var size = box.Want(W - 2 * Space.Edge);
        float height = Math.Min(size.Height, H - 2 * Space.Edge);
        box.Place((W - size.Width) / 2, (H - height) / 2, size.Width, height);
    }

    protected override bool OnKey(KeyPress key)
    {
        if (key.Key != Key.Escape) return false;
        Dismissed?.Invoke();
        return true;
    }

    sealed class Shade : Node
    {
        readonly PopupView popup;

        public Shade(PopupView popup) => (this.popup, Solid) = (popup, true);

        protected override void Draw(SKCanvas canvas) => canvas.Box(Box, 0, Palette.Night.Faint(.8f));

        protected override bool OnTap(SKPoint at)
        {
            popup.Dismissed?.Invoke();
            return true;
        }
    }
}
