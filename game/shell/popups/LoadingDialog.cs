namespace Vantrel.Game;

/// <summary>Keeps the manager from the pages while something takes time. What takes no time isn't announced.</summary>
sealed class LoadingDialog : Node
{
    const float Ball = 84, TurnsASecond = .8f, Unseen = .2f;

    readonly Label words;

    public LoadingDialog(string message)
    {
        (Solid, Modal, Alpha) = (true, true, 0);
        words = new Label(message, Letter.Name) { Align = .5f };
        Add(new Column { Anchor = new(.5f, .5f), Gap = Space.Large, Cross = Cross.Center, Children = [new Spinning(), words] });
    }

    public string Message { set => words.Text = value; }

    protected override void OnStart() => this.FadeTo(1, .2f, delay: Unseen);

    protected override void Draw(SKCanvas canvas) => canvas.Box(Box, 0, Palette.Night.Faint(.75f));

    // there is nothing to go back from yet
    protected override bool OnKey(KeyPress key) => key.Key == Key.Escape;

    sealed class Spinning : Node
    {
        public Spinning() => (Width, Height) = (Ball, Ball);

        protected override void OnStart() => this.EachFrame(seconds => Turn = (Turn + seconds * 360 * TurnsASecond) % 360);

        protected override void Draw(SKCanvas canvas) => Equipment.Ball(canvas, W / 2, H / 2, Ball);
    }
}
