namespace Vantrel.Game;

/// <summary>
/// The last scene of the presentation. Shows the new club's money, players, seats and ways to train side by side.
/// </summary>
sealed class ClubSummaryScene : NewClubScene
{
    const float MaxNameWidth = Screen.PageWidth - 2 * Space.Edge - 30;
    const float CrestSize = 200;

    readonly Panel[] tiles;

    public ClubSummaryScene(NewClub club, params Button[] buttons)
    {
        var (batting, bowling) = club.StrengthOf(club.Players);
        tiles =
        [
            Tile(DrawMoney, Format.Money(club.Money), "budget"),
            Tile(
                (canvas, r) => DrawShirts(canvas, r, club.Shirt),
                $"{club.Players.Count}",
                "players",
                Stars(Discipline.Batting, batting),
                Stars(Discipline.Bowling, bowling)
            ),
            Tile(
                (canvas, r) => ClubGround.Draw(canvas, r.Moved(0, -24), club.Seats, PitchKind.Sporting),
                Format.Number(club.Seats),
                "seats"
            ),
            Tile(
                (canvas, r) =>
                    TrainingPicture.Draw(
                        canvas,
                        r with
                        {
                            Bottom = r.Bottom - 60,
                        },
                        Exercise.Batting,
                        club.Shirt.Appearance()
                    ),
                "3",
                "ways to train"
            ),
        ];
        var name = TextStyles.Huge.Sized(84);
        name = name.Sized(Math.Clamp(name.Size * MaxNameWidth / Texts.Width(club.Name, name), 46, name.Size));
        Add(
            new Column
            {
                Gap = Space.Medium,
                Padding = new Inset(Space.Edge, 44, Space.Edge, Space.Large),
                Children =
                [
                    new Row { Justify = .5f, Children = [new ClubCrest(club.Crest, CrestSize)] },
                    new ShinyText(
                        club.Name,
                        name,
                        Fill.Vertical(Palette.GoldLight, Palette.Gold, Palette.GoldDeep),
                        new(0xFF5A2A08)
                    )
                    {
                        Height = 100,
                    },
                    new Label("The club is yours. Make it great!", TextStyles.Name) { Align = .5f, Shadow = true },
                    .. tiles
                        .Chunk(2)
                        .Select(pair => new Row
                        {
                            Grow = 1,
                            Gap = Space.Medium,
                            Align = Align.Stretch,
                            Children = pair,
                        }),
                    new Row { Gap = Space.Medium, Children = buttons },
                ],
            }
        );
    }

    protected override void StartAnimation()
    {
        foreach (var (i, tile) in tiles.Index())
        {
            float delay = .3f + i * .16f;
            tile.Alpha = 0;
            tile.Scale = .6f;
            tile.FadeTo(1, .2f, delay: delay);
            tile.ScaleTo(1, .4f, Ease.Back, delay);
        }
    }

    static DisciplineRating Stars(Discipline discipline, float stars) =>
        new(discipline) { Stars = Rounding.WholeStars(stars) };

    static void DrawMoney(SKCanvas canvas, SKRect r)
    {
        foreach (var (x, y) in new[] { (-.24f, .46f), (.24f, .46f), (0f, .3f) })
            Coins.DrawMoney(canvas, r.MidX + r.Width * x, r.Top + r.Height * y, 124);
    }

    static void DrawShirts(SKCanvas canvas, SKRect r, Shirt shirt)
    {
        shirt.Draw(canvas, r.MidX - 70, r.Top + 104, 112, "7");
        shirt.Draw(canvas, r.MidX + 70, r.Top + 104, 112, "18");
        shirt.Draw(canvas, r.MidX, r.Top + 112, 150, "1");
    }

    static Panel Tile(Action<SKCanvas, SKRect> picture, string figure, string name, params Node[] aside) =>
        new()
        {
            Grow = 1,
            Background = (canvas, r) =>
            {
                picture(canvas, r);
                canvas.Box(
                    new SKRect(r.Left, r.Bottom - 130, r.Right, r.Bottom),
                    0,
                    Fill.Vertical(Palette.PanelLow.Opacity(0), Palette.PanelLow.Opacity(.95f), Palette.PanelLow)
                );
            },
            Children =
            [
                new Spacer(),
                new Row
                {
                    Gap = Space.Small,
                    Children =
                    [
                        new Label(figure, TextStyles.BigTitle) { Shadow = true },
                        new Label(name, TextStyles.Note.In(Palette.Text)) { Grow = 1 },
                        .. aside,
                    ],
                },
            ],
        };
}
