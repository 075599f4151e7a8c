/*
 * Lets the player choose one of five levels of risk, then rolls the ball's result from that
 * level's percentages. Ask builds the choice, and OnStart begins a countdown that presses the play
 * button when time runs out. Pressing it, by hand or by the countdown, runs PlayBall, which stops
 * the countdown, plays the ball and starts counting again.
 */
namespace Vantrel.Game;

/// <summary>Before a ball: how hard should the batter hit? Each choice says what it may win and cost.</summary>
public sealed class MatchAggressionScreen : MatchScreen
{
    /// <summary>
    /// In seconds, used both for the visible countdown and for the wait, so that they end together.
    /// </summary>
    const int Time = 10;

    readonly ToggleGroup group = new();
    readonly Level[] levels;
    readonly CountdownImageController countdown = new(78, Palette.Gold) { Stays = true };
    /// <summary>
    /// The running countdown, kept so that PlayBall can stop it.
    /// </summary>
    Routine? counting;

    public readonly Button PlayButton = new("") { Icon = Icon.Cricket, Height = Space.MainButton };

    /// <summary>
    /// The order matters, because the group's chosen index is used to look up the level here. The
    /// two numbers are the chances of a boundary and of a wicket in percent, and together they must
    /// not exceed 100.
    /// </summary>
    public MatchAggressionScreen() => levels =
    [
        new("Block", Icon.Shield, Palette.Blue, 4, 1) { Group = group }, new("Steady", Icon.ShieldHalfFull, Palette.Cyan, 11, 3) { Group = group },
        new("Rotate", Icon.SyncCircle, Palette.Green, 19, 6) { Group = group }, new("Attack", Icon.Sword, Palette.Orange, 34, 11) { Group = group },
        new("All out", Icon.Fire, Palette.Red, 47, 22) { Group = group },
    ];

    protected override Node Ask()
    {
        group.Changed = _ => Tell();
        // Index 3 is Attack. Tell is then called directly, so that the button has its text from
        // the start.
        group.Chosen = 3;
        Tell();
        PlayButton.Pressed = () => Run(PlayBall);
        return new MatchAsk
        {
            Children =
            [
                new Row
                {
                    Gap = Space.Medium,
                    Children =
                    [
                        new JerseyView(Sample.Hawks.Kit, 84, "18"),
                        new Column { Grow = 1, Gap = 2, Children = [new Label("How should Mehra play?", Letter.Heading), new Label("21 off 9 · strong against pace", Letter.Note)] },
                        countdown,
                    ],
                },
                new Row
                {
                    Along = .5f,
                    Gap = Space.Small,
                    Children =
                    [
                        new Symbol(Icon.NumericFourCircle, Palette.Lime, 26), new Label("Chance of a boundary", Letter.Note), new Node { Width = Space.Medium },
                        new Symbol(Icon.CloseCircle, Palette.Red.Lighter(.15f), 26), new Label("Chance of a wicket", Letter.Note),
                    ],
                },
                new Row { Gap = Space.Small, Cross = Cross.Stretch, Children = levels },
                PlayButton,
            ],
        };
    }

    protected override void OnStart()
    {
        base.OnStart();
        counting = Run(Count);
    }

    Level Chosen => levels[group.Chosen];

    void Tell() => PlayButton.Text = $"{Chosen.Name} this ball";

    /// <summary>Who doesn't decide in time plays as chosen last.</summary>
    async Task Count()
    {
        countdown.startCountdown(Time);
        await Screen!.Time.Seconds(Time);
        // The press is the last step, so nothing is left undone when PlayBall stops this routine.
        PlayButton.Press();
    }

    async Task PlayBall()
    {
        // After a press by hand, the old countdown would otherwise go on and press the button
        // again.
        counting?.Stop();
        countdown.resetCountdown();
        PlayButton.Enabled = false;
        // Subtracting the wicket chance makes that many of the 100 rolls negative. Attack gives
        // -11 to 88: 11 rolls are wickets, 0 to 33 are boundaries, even for 4 and odd for 6, and
        // the other 55 score 0 to 2.
        int dice = Random.Shared.Next(100) - Chosen.Wicket;
        await Play(dice < 0 ? "W" : dice < Chosen.Boundary ? dice % 2 == 0 ? "4" : "6" : $"{dice % 3}");
        // The button is enabled before the new countdown starts, since that ends by pressing it.
        PlayButton.Enabled = true;
        counting = Run(Count);
    }

    sealed class Level : Toggle
    {
        readonly Icon icon;
        readonly SKColor color;

        public Level(string name, Icon icon, SKColor color, int boundary, int wicket)
        {
            (Name, this.icon, this.color, Boundary, Wicket) = (name, icon, color, boundary, wicket);
            (Grow, Height, Bleed) = (1, 206, Space.Large);
        }

        public int Boundary { get; }
        public int Wicket { get; }

        /// <summary>
        /// Draws from back to front: shadow, box, outline, then the dark well with both chances,
        /// which are the same numbers that PlayBall rolls against.
        /// </summary>
        protected override void Draw(SKCanvas canvas)
        {
            if (On) canvas.Shadow(Box, Space.Corner, color.Faint(.55f), 26);
            canvas.Box(Box, Space.Corner, On ? Fill.Down(color.Lighter(.12f), color.Darker(.35f))
                : Fill.Down(color.Mix(Palette.PanelTop, Hovered ? .5f : .72f), Palette.PanelLow.Darker(.25f)));
            canvas.Outline(Box, Space.Corner, On || Marked ? SKColors.White : Palette.Edge, On ? 4 : 1.5f);
            canvas.Icon(icon, W / 2, 38, 48, On ? SKColors.White : color.Lighter(.2f));
            canvas.Text(Name, W / 2, 82, Letter.SmallButton, .5f);
            // The well starts below the name and keeps 8 from the other edges. At a height of 206
            // it ends at 198, which puts the chances at 128 and 175.
            var well = new SKRect(8, 104, W - 8, H - 8);
            canvas.Box(well, 17, Palette.Night.Faint(On ? .68f : .5f));
            Chance(canvas, well.MidX, well.Top + 24, Icon.NumericFourCircle, Palette.Lime, Boundary);
            Chance(canvas, well.MidX, well.Bottom - 23, Icon.CloseCircle, Palette.Red.Lighter(.15f), Wicket);
        }

        static void Chance(SKCanvas canvas, float x, float y, Icon icon, SKColor color, int percent)
        {
            canvas.Icon(icon, x - 30, y, 27, color);
            canvas.Text($"{percent}%", x - 10, y, Letter.SmallFigure);
        }
    }
}
