/*
 * Lets the manager divide one budget between a ground and a squad, then unveils the chosen ground.
 * PlanStadium copies the level from its panel into stadiumLevel at every change, and OpenStadium
 * and FollowCheckList use that level to look up the ground's name and seats. PlanStadium therefore
 * has to come first.
 */
namespace Vantrel.Game;

/// <summary>The steps in which the manager spends one budget on a stadium and on players.</summary>
public sealed partial class FirstHourScreen
{
    /// <summary>
    /// This is exactly the price of the dearest ground and the dearest squad together, 3,000,000 +
    /// 2,000,000, so the remainder can't fall below zero. Raising a top price without raising the
    /// budget would break that.
    /// </summary>
    const int Budget = 5_000_000;

    static readonly (string Text, int Cost)[] grounds =
    [
        ("Village green", 0),
        ("Club ground", 250_000),
        ("County ground", 750_000),
        ("City stadium", 1_500_000),
        ("Grand arena", 3_000_000),
    ];
    static readonly (string Text, int Cost)[] squads =
    [
        ("Friends", 0),
        ("Club players", 200_000),
        ("County players", 500_000),
        ("Internationals", 1_000_000),
        ("Stars", 2_000_000),
    ];

    /// <summary>
    /// Runs parallel to grounds: the same level indexes both, so a new ground needs its number of
    /// seats at the same position.
    /// </summary>
    static readonly int[] seats = [1_200, 4_000, 12_000, 28_000, 55_000];

    /// <summary>
    /// An index into grounds and seats. It is 0, the village green, until PlanStadium changes it.
    /// </summary>
    int stadiumLevel;

    async Task PlanStadium()
    {
        var picture = new GroundView { Grow = 1 };
        var stadium = new BudgetPanel("Stadium", grounds);
        var players = new BudgetPanel("Players", squads) { Picture = DrawPlayer, StepsHeight = 150 };
        var left = new Label("", TextStyles.BigScore) { Grow = 1 };
        var create = CreateMainButton("Create", Icon.Hammer);
        stadium.Changed += Update;
        players.Changed += Update;
        ShowPage(new Column { Children = [Page.Body(picture, stadium, players), Page.Footer(left, create)] });
        // Neither panel has reported a change yet, so this first call fills in the remaining money
        // and the picture.
        Update();
        await ShowSpeech($"You have ${Budget} for your stadium and your players. Both come out of the same purse!");
        // if pictures are being taken, nobody is there to spend the money
        if (IsAutomatic)
        {
            stadium.MoreButton.Press();
            stadium.MoreButton.Press();
            players.MoreButton.Press();
        }
        await WaitForPress(create);

        // Both panels call this, as either one changes the remainder: a county ground and club
        // players leave 5,000,000 - 750,000 - 200,000 = 4,050,000.
        void Update()
        {
            stadiumLevel = stadium.Level;
            picture.GrowTo(seats[stadiumLevel]);
            left.Text = $"${Budget - stadium.Cost - players.Cost}";
        }
    }

    /// <summary>Draws a player, in red if he has been signed and in white if not.</summary>
    static void DrawPlayer(SKCanvas canvas, SKRect r, int number, bool isSigned)
    {
        var shirt = new Shirt(ShirtPattern.Plain, isSigned ? Palette.Red : SKColors.White, SKColors.White);
        // Leaves four units free both above and below the player.
        Athlete.Draw(canvas, r.MidX, r.Bottom - 4, r.Height - 8, shirt.CreateAppearance(number), Pose.Stand);
    }

    async Task OpenStadium()
    {
        // The bar lies outside the page area, so it stays visible on all later pages.
        // FollowCheckList needs its buttons.
        bar.Active = true;
        bar.Title = TeamName;
        var picture = new GroundView { Framed = false };
        var title = CreateTitle("Your stadium is being built");
        var name = CreateTitle(grounds[stadiumLevel].Text);
        var size = CreateTitle($"{seats[stadiumLevel]:#,0} seats");
        var next = CreateMainButton("Continue", Icon.ArrowRight);
        var curtain = new Curtain(title, name, size, next);
        ShowPage(
            new Node
            {
                Clips = true,
                Children =
                [
                    new DrawnNode(ClubGround.DrawLand),
                    picture,
                    curtain,
                    new Column
                    {
                        Padding = new Inset(0, 50, 0, 0),
                        Children = [title, name, size, new Spacer(), Page.Footer(next)],
                    },
                ],
            }
        );
        // Waiting for the growth to end keeps the header from dropping before the stadium has its
        // full size.
        await picture.GrowTo(seats[stadiumLevel], 2.5f).UntilEnded();
        curtain.DropHeader();
        await Delay(.5);
        curtain.Open();
        // The button gets its handler only now, so an earlier press can't skip the opening of the
        // curtain.
        await WaitForPress(next);

        static Label CreateTitle(string text) => new(text, TextStyles.BigTitle) { Align = .5f, Shadow = true };
    }
}
