/*
 * Opens a match with two coloured halves, home above and away below, that fly in from left and
 * right and collide in the middle. Come sets the starting places, starts both flights and waits
 * for them to end; then the sound, the sparks, the shaking and the "VS" come together. Go sends
 * the halves back to their sides while everything fades. Half lays out one club and mirrors itself
 * by fromLeft, and its slanted edge fits that of the other.
 */
namespace Vantrel.Game;

/// <summary>Before the match: both clubs come in from their sides, and clash.</summary>
sealed class TeamsIntro : Passing
{
    const float Flight = .42f, Seen = 2.4f, Out = .3f, High = 400;

    readonly Half home, away;
    readonly Node versus;
    /// <summary>
    /// Each spark shrinks and fades together, as both its radius and its opacity follow what is
    /// left of its life.
    /// </summary>
    readonly Particles sparks = new(80, (canvas, in piece) => canvas.Disc(piece.At.X, piece.At.Y, piece.Size * piece.Left, Palette.GoldLight.Faint(piece.Left)));
    readonly Action<string> play;

    /// <param name="play">Plays a sound.</param>
    public TeamsIntro(Match match, Action<string> play)
    {
        this.play = play;
        // The shifts of half a height, up here and down for the away side, let the two halves meet
        // at the middle of the page.
        home = new(
            match.home_team_name, match.home_team_club_logo_url, match.home_team_user_name, match.home_team_user_profile_picture_url,
            match.home_team_batting_strength, match.home_team_bowling_strength, Shirts.Of(match, home: true).Main, fromLeft: true)
            { Anchor = new(0, .5f), Shift = new(0, -High / 2) };
        away = new(
            match.away_team_name, match.away_team_club_logo_url, match.away_team_user_name, match.away_team_user_profile_picture_url,
            match.away_team_batting_strength, match.away_team_bowling_strength, Shirts.Of(match, home: false).Main, fromLeft: false)
            { Anchor = new(0, .5f), Shift = new(0, High / 2) };
        versus = new ShinyText("VS", Letter.Shout.Sized(120), Fill.Down(SKColors.White, Palette.GoldLight, Palette.Gold), Palette.Night) { Anchor = new(.5f, .5f), Width = 240 };
        Children =
        [
            new Drawn((canvas, r) =>
            {
                Look.Stadium.Draw(canvas, r, floodlit: true);
                canvas.Box(r, 0, Fill.Down(Palette.Night.Faint(.75f), Palette.Night.Faint(.35f), Palette.Night.Faint(.8f)));
            }) { Kept = true },
            new Column
            {
                Anchor = new(.5f, 0), Width = Screen.PageWidth - 2 * Space.Edge, Shift = new(0, 110), Gap = Space.Tiny,
                Children =
                [
                    new Label("Match day", Letter.BigTitle) { Align = .5f, Shadow = true },
                    new Label(match.stadium_name, Letter.Body) { Align = .5f, Shadow = true },
                ],
            },
            home, away, sparks, versus,
        ];
    }

    /// <summary>
    /// The flight is added, so the 2.4 seconds of Seen start when the halves have met.
    /// </summary>
    protected override float Seconds => Flight + Seen;

    protected override void Come()
    {
        (home.Offset, away.Offset, versus.Alpha, versus.Scale) = (new(-800, 0), new(800, 0), 0, 2.4f);
        home.MoveTo(new SKPoint(), Flight, Ease.In);
        away.MoveTo(new SKPoint(), Flight, Ease.In);
        // The wait is as long as the flights, so the clash falls on the moment the halves arrive.
        // A change of Flight moves both.
        Run(async () =>
        {
            await Screen!.Time.Seconds(Flight);
            play(Sounds.BatHard);
            sparks.Burst(new(W / 2, H / 2), 70, 900, size: 9, life: .9f);
            home.Shake(10, .4f);
            away.Shake(10, .4f);
            // The sign starts unseen at 2.4 times its size and drops to its normal size while it
            // fades in, twice as fast as it shrinks.
            versus.FadeTo(1, .15f);
            versus.ScaleTo(1, .3f, Ease.Back);
        });
    }

    protected override Tween Go()
    {
        home.MoveTo(new SKPoint(-800, 0), Out, Ease.In);
        away.MoveTo(new SKPoint(800, 0), Out, Ease.In);
        // All three tweens last equally long, so the halves are still moving until the fade that
        // is returned has ended.
        return this.FadeTo(0, Out, Ease.In);
    }

    /// <summary>A club with what speaks for it, on its colour.</summary>
    sealed class Half : Row
    {
        readonly SKColor color;
        readonly bool fromLeft;

        public Half(string name, string logo, string manager, string manager_picture, float batting, float bowling, SKColor color, bool fromLeft)
        {
            (this.color, this.fromLeft) = (color, fromLeft);
            (Width, Height, Gap, Kept, Bleed) = (Screen.PageWidth, High, Space.Large, true, Space.Shadow);
            Padding = new Inset(Space.Edge + 10, Space.Large);
            // Used as alignment for the texts and rows: 0 keeps the home side's words to the left,
            // 1 pushes the away side's to the right.
            float side = fromLeft ? 0 : 1;
            var crest = new Picture(logo, 200) { Otherwise = "logo_0" };
            // The name breaks at its first space only, so "Red River Kings" becomes "Red" above
            // "River Kings", and a single word stays on one line.
            var words = new Column
            {
                Grow = 1,
                Gap = Space.Small,
                Children =
                [
                    new Column { Children = [.. name.Split(' ', 2).Select(line => new Label(line, Letter.BigTitle.Sized(54)) { Align = side, Shadow = true })] },
                    Beside(new Picture(manager_picture, 40) { Otherwise = "new_default_manager_pic" }, new Label(manager, Letter.Body)),
                    Beside(new CraftFigure(Craft.Batting, large: true) { Stars = batting }, new CraftFigure(Craft.Bowling, large: true) { Stars = bowling }),
                ],
            };
            // The indexes follow the order of the list above: 1 is the manager, 2 the strengths.
            // Whoever adds or moves a row there must adapt them. The strengths stay if at least
            // one is above zero.
            words.Children[1].Active = manager != "";
            words.Children[2].Active = batting > 0 || bowling > 0;
            // The crest is on the outer side in both halves.
            Children = fromLeft ? [crest, words] : [words, crest];

            Row Beside(Node one, Node other) => new() { Along = side, Gap = Space.Medium, Children = [one, other] };
        }

        protected override void Draw(SKCanvas canvas)
        {
            // the two slants meet in the middle of the page; it is wider than the page, and can shake
            const float slant = 34, over = 20;
            var (near, far) = (color.Darker(.12f), color.Darker(.6f));
            // The corners run clockwise from the top left, so 0 to 1 is the top edge and 2 to 3
            // the bottom one. The home side's bottom edge falls from 34 below its box on the left
            // to 34 above it on the right, and the away side's top edge takes the same course, so
            // they meet without a gap.
            SKPoint[] corners = fromLeft
                ? [new(-over, -slant), new(W + over, slant * .4f), new(W + over, H - slant), new(-over, H + slant)]
                : [new(-over, slant), new(W + over, -slant), new(W + over, H + slant), new(-over, H - slant * .4f)];
            // The brighter shade lies on the side the club comes from, and the colour darkens
            // towards the other.
            canvas.Patch(fromLeft ? Fill.Across(near, far) : Fill.Across(far, near), corners);
            canvas.Line(corners[0].X, corners[0].Y, corners[1].X, corners[1].Y, SKColors.White.Faint(.35f), 3);
            canvas.Line(corners[2].X, corners[2].Y, corners[3].X, corners[3].Y, SKColors.White.Faint(.35f), 3);
        }
    }
}
