namespace Vantrel.Game;

/// <summary>A great moment: light and paper fill the screen, and one button leads on.</summary>
abstract class Celebration : PopupView
{
    const float Foot = Space.MainButton + 2 * Space.Large;

    readonly NightGround ground = new() { Light = (Palette.GoldLight, Palette.Gold) };
    readonly Button button;
    readonly string title;

    protected Celebration(string title, string button, Icon icon)
    {
        this.title = title;
        this.button = new(button) { Icon = icon, Grow = 1, Height = Space.MainButton, Pressed = () => Run(GoOn) };
        Dismissed = this.button.Press;
    }

    protected ConfettiShower Paper { get; } = new();

    /// <summary>What stands in the light, and takes all the room that the other parts leave.</summary>
    protected abstract Node Centerpiece { get; }

    /// <summary>What there is to celebrate, below the title.</summary>
    protected abstract Node[] Parts();

    /// <summary>What happens before it goes.</summary>
    protected virtual Task Finish() => Task.CompletedTask;

    protected override Node Build() => new()
    {
        Children =
        [
            ground,
            new Column
            {
                Gap = Space.Medium,
                Padding = new Inset(Space.Edge, 96, Space.Edge, Foot),
                Children = [new ShinyText(title, Letter.Shout, Fill.Down(Palette.GoldLight, Palette.Gold, Palette.Gold.Darker(.15f)), new(0xFF5A2A08)), .. Parts()],
            },
            Paper,
            new Column { Along = 1, Children = [Page.Foot(button)] },
        ],
    };

    protected override void Arrange()
    {
        Content.Place(0, 0, W, H);
        ground.LightAt = Centerpiece.Y + Centerpiece.H / 2;
    }

    async Task GoOn()
    {
        button.Locked = true;
        await Finish();
        Leave();
    }

    protected override void OnStart()
    {
        base.OnStart();
        Paper.Rain(3);
    }

    /// <summary>Lets a part spring up after some seconds.</summary>
    protected static void SpringUp(Node part, float delay)
    {
        (part.Alpha, part.Scale) = (0, .7f);
        part.FadeTo(1, .25f, delay: delay);
        part.ScaleTo(1, .45f, Ease.Back, delay);
    }
}
