/*
 * Lays out the login page: a painted ground, a column with the texts and the two main buttons, and
 * a music button in the corner. The buttons are public because LoginController gives them their
 * actions; the view itself attaches none.
 */
namespace Vantrel.Game;

/// <summary>The ground on a match evening, the assistant, and the two ways in.</summary>
public sealed class LoginView : View
{
    public readonly IconButton MusicButton = new(Icon.VolumeHigh) { Anchor = new(1, 0), Shift = new(-Space.Edge, Space.Edge) };
    public readonly Button CreateTeam = new("Create team") { Icon = Icon.Flag, Height = Space.MainButton };
    public readonly Button LoginPopup = new("Log in", ButtonKind.Secondary);

    protected override Node Build() => new Node
    {
        Children =
        [
            new Evening(),
            new Column
            {
                Padding = new Inset(Space.Edge, 200, Space.Edge, Space.Large),
                Children =
                [
                    new ShinyText("Vantrel", Letter.Shout, Fill.Down(SKColors.White, Palette.LimeLight, Palette.Lime), Palette.Night),
                    new Label("Your cricket club, your calls", Letter.Name) { Align = .5f, Shadow = true },
                    new Spacer(),
                    new Message("Welcome, manager! Found your own club in a minute, and I'll be at your side from the first ball.", Mood.Happy),
                    new Column { Gap = Space.Medium, Children = [CreateTeam, LoginPopup] },
                ],
            },
            MusicButton,
        ],
    };

    sealed class Evening : Node
    {
        public Evening() => (Kept, Solid) = (true, true);

        /// <summary>
        /// Later shapes cover earlier ones, so the dark shade comes last. It runs from 55% of the
        /// height, clear at its top, to 80% night at the bottom, for instance from 550 to 1000 if H
        /// is 1000.
        /// </summary>
        protected override void Draw(SKCanvas canvas)
        {
            Look.Stadium.Draw(canvas, Box, floodlit: true, pitch: false);
            Equipment.Stumps(canvas, 226, 742, 148);
            Cricketer.Batsman(canvas, 372, 748, 262, Jersey.Kits[4].Figure(), Pose.CoverDrive);
            // The streak widens towards the ball: its two end points, 646,476 and 650,484, have
            // their middle at 648,480, the ball's centre. Move both together.
            canvas.Shape("M524 566 L646 476 L650 484 Z", SKColors.White.Faint(.35f));
            Equipment.Ball(canvas, 648, 480, 22);
            canvas.Box(new SKRect(0, H * .55f, W, H), 0, Fill.Down(Palette.Night.Faint(0), Palette.Night.Faint(.8f)));
        }
    }
}
