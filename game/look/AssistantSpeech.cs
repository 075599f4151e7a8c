namespace Vantrel.Look;

/// <summary>
/// The assistant speaks in front of the page, which waits until she has finished. The manager continues with a tap
/// anywhere, or with the button if there is one.
/// </summary>
public sealed class AssistantSpeech : Pressable
{
    static readonly Fill shadeFill = Fill.Vertical(
        Palette.Night.WithOpacity(0),
        Palette.Night.WithOpacity(.1f),
        Palette.Night.WithOpacity(.7f),
        Palette.Night.WithOpacity(.95f)
    );

    readonly DrawnNode shade = new((canvas, area) => canvas.DrawBox(area, shadeFill)) { IsCached = true };

    /// <summary>The assistant, and everything below her.</summary>
    readonly Column speech;

    public AssistantSpeech(string text, Mood mood, Button? button = null, params Node[] below)
    {
        bool continuesOnTap = button == null && below.Length == 0;
        BlocksPointer = true;
        IsDefault = continuesOnTap;
        var message = new Column { Padding = new Inset(Space.Edge, 0), Children = [new AssistantMessage(text, mood)] };
        speech = new Column
        {
            Justify = 1,
            Gap = 0,
            Children = [message, .. below],
        };
        Children = [shade, speech];
        if (button != null)
        {
            button.Grow = 1;
            button.Height = Space.MainButton;
            speech.Add(Page.Footer(button));
        }
        if (continuesOnTap)
            Add(CreateTapHint());
    }

    static Pill CreateTapHint() =>
        new("Press to continue", SKColors.White)
        {
            Filled = true,
            Anchor = new(1, 1),
            Shift = new(-Space.Edge, -Space.Large - 6),
        };

    public override bool Focusable => false;

    /// <summary>If the manager has to choose, Enter first moves the focus to the first choice.</summary>
    protected override bool OnUnhandledKey(KeyPress key) => base.OnUnhandledKey(key) || Screen!.Focus.MoveToFirst(key);

    /// <summary>Extends the shade over the margins beside the page.</summary>
    protected override void Arrange()
    {
        base.Arrange();
        var visibleArea = Screen!.VisibleArea;
        shade.Place(visibleArea.Left, 0, visibleArea.Width, H);
    }

    /// <summary>Slides in from below.</summary>
    protected override void OnStart()
    {
        Alpha = 0;
        speech.Offset = new(0, 160);
        this.FadeTo(1, .2f);
        speech.MoveTo(new SKPoint(), .4f, Ease.Back);
    }

    public void AnimateOut()
    {
        IgnoresInput = true;
        speech.MoveTo(new SKPoint(0, 240), .22f, Ease.In);
        this.FadeTo(0, .22f, Ease.In).Then(Destroy);
    }
}
