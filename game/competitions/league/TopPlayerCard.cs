/*
 * Presents one leading player with name, team, figure and star rating beside a drawn athlete. The
 * constructor fixes the discipline, which decides the title, colour, pose and kind of stars, and
 * lays out the labels while they are still empty. Show then fills them and can be called again for
 * another player. The drawing isn't given the player directly: DrawPlayer reads the field that
 * Show sets.
 */
namespace Vantrel.Game;

/// <summary>Shows the best batsman or the best bowler of the league, in a golden shirt.</summary>
public sealed class TopPlayerCard : PressableArea
{
    const float CardHeight = 164;

    /// <summary>The shirts of the three best players, in gold, silver and bronze.</summary>
    public static readonly Shirt[] PodiumShirts =
    [
        new(ShirtPattern.Yoke, Rgb.Of(0xF2A516), Rgb.Of(0xFFF3B8)),
        new(ShirtPattern.Yoke, Rgb.Of(0x9AA9C8), Rgb.Of(0xFFFFFF)),
        new(ShirtPattern.Yoke, Rgb.Of(0xB9622C), Rgb.Of(0xFFD2A8)),
    ];

    readonly Label name = new("", TextStyles.SmallName);
    readonly Label figure = new("", TextStyles.Score) { Shadow = true };
    readonly Label unit = new("", TextStyles.Note.WithColor(Palette.Text)) { Shift = new(0, -9) };
    readonly Label stars = new("", TextStyles.SmallFigure.WithSize(20));

    // narrow enough not to cover the player on the right
    readonly NameLine team = new("", TextStyles.SmallNote) { Width = 200 };

    readonly IconView star = new(Icon.Star, Palette.Gold, 20);
    readonly Discipline discipline;
    readonly SKColor color;
    readonly Panel panel;
    /// <summary>
    /// Null until the first call of Show; DrawPlayer then falls back to a default look in the
    /// golden shirt.
    /// </summary>
    PlayerFiguresRow? player;

    public TopPlayerCard(Discipline discipline)
    {
        this.discipline = discipline;
        Corner = Space.Corner;
        Grow = 1;
        (_, _, color) = discipline.GetStyle();
        string title = discipline == Discipline.Batting ? "Top batsman" : "Top bowler";
        // The title label takes the colour as it is created, so the style has to be read before
        // this.
        panel = new()
        {
            Height = CardHeight,
            Justify = .5f,
            Gap = 0,
            Padding = new Inset(Space.Medium, Space.Small),
            Background = DrawPlayer,
            Children =
            [
                new Row
                {
                    Gap = Space.Tiny,
                    Children = [new Label(title, TextStyles.Label.WithColor(color)), star, stars],
                },
                name,
                new Row
                {
                    Gap = Space.Tiny,
                    Align = Align.End,
                    Children = [figure, unit],
                },
                team,
            ],
        };
        Add(panel);
    }

    /// <summary>
    /// The feet lie below the card's lower edge, so only the upper body rises above it: 172 - 58 =
    /// 114 units for the batsman, 178 - 52 = 126 for the bowler.
    /// </summary>
    void DrawPlayer(SKCanvas canvas, SKRect r)
    {
        canvas.DrawDisc(r.Right - 70, r.MidY, 130, Fill.Radial(color.WithOpacity(.5f), color.WithOpacity(0)));
        var look = player?.GetAppearance(PodiumShirts[0]) ?? PodiumShirts[0].CreateAppearance();
        if (discipline == Discipline.Batting)
            Athlete.Draw(canvas, r.Right - 84, r.Bottom + 58, 172, look, Pose.RaiseBat);
        else
            Athlete.Draw(canvas, r.Right - 72, r.Bottom + 52, 178, look, Pose.Delivery);
    }

    public void Show(PlayerFiguresRow player, string figure, string unit)
    {
        this.player = player;
        name.Text = player.GetDisplayName();
        this.figure.Text = figure;
        this.unit.Text = unit;
        team.Text = player.TeamName;
        // The format drops a zero decimal, so 4 stars read "4" and four and a half read "4.5".
        float starCount = discipline == Discipline.Batting ? player.BattingStars : player.BowlingStars;
        // hide the stars of a player who has left the game, as they are no longer known
        stars.Text = $"{starCount:0.#}";
        stars.Active = starCount > 0;
        star.Active = starCount > 0;
        // The hint is composed on demand from this call's arguments, so a later Show has to
        // replace it, as it does here.
        Tip = () => new Hint($"{figure} {unit} in {player.Innings} innings · strike rate {player.StrikeRate}");
        // The background depends on the player field, so a new player needs a redraw even if no
        // label changes.
        panel.Invalidate();
    }
}
