/*
 * Builds the whole scene in the constructor and reveals its tiles later. The four tiles are
 * created first and then used twice: they are laid out in two rows, and kept in an array whose
 * order decides when each one appears in StartAnimation. A tile paints its own background with a
 * drawing function that it gets at creation, then a shade, and its text stands in front of both.
 */
namespace Vantrel.Game;

/// <summary>
/// The last scene of the presentation. Shows the new club's money, players, seats and ways to train side by side.
/// </summary>
sealed class ClubSummaryScene : NewClubScene
{
    const float MaxNameWidth = Screen.PageWidth - 2 * Space.Edge - 30;
    const float CrestSize = 200;

    /// <summary>
    /// The same panels that stand in the two rows, from left to right and then from top to bottom.
    /// A tile that is in a row but not in this array would be visible from the start while the
    /// others are still fading in.
    /// </summary>
    readonly Panel[] tiles;

    public ClubSummaryScene(NewClub club, params Button[] buttons)
    {
        var moneyTile = CreateTile(DrawMoney, Format.Money(club.Money), "budget");
        var playersTile = CreatePlayersTile(club);
        // The ground is drawn 24 higher than the tile, because the tile's lower end is darkened
        // and covered by the text.
        var seatsTile = CreateTile(
            (canvas, area) => ClubGround.Draw(canvas, area.Moved(0, -24), club.Seats, PitchKind.Sporting),
            Format.Number(club.Seats),
            "seats"
        );
        var trainingTile = CreateTile((canvas, area) => DrawTraining(canvas, area, club.Shirt), "3", "ways to train");
        tiles = [moneyTile, playersTile, seatsTile, trainingTile];

        var crest = new Row { Justify = .5f, Children = [new ClubCrest(club.Crest, CrestSize)] };
        var congratulation = new Label("The club is yours. Make it great!", TextStyles.Name)
        {
            Align = .5f,
            Shadow = true,
        };
        Add(
            new Column
            {
                Gap = Space.Medium,
                Padding = new Inset(Space.Edge, 44, Space.Edge, Space.Large),
                Children =
                [
                    crest,
                    CreateNameOfClub(club.Name),
                    congratulation,
                    CreateTileRow(moneyTile, playersTile),
                    CreateTileRow(seatsTile, trainingTile),
                    new Row { Gap = Space.Medium, Children = buttons },
                ],
            }
        );
    }

    /// <summary>
    /// Rates the squad as a whole: StrengthOf gets all the club's players and returns one value per
    /// discipline, which CreateRating rounds to whole stars.
    /// </summary>
    static Panel CreatePlayersTile(NewClub club)
    {
        var (batting, bowling) = club.StrengthOf(club.Players);
        return CreateTile(
            (canvas, area) => DrawShirts(canvas, area, club.Shirt),
            $"{club.Players.Count}",
            "players",
            CreateRating(Discipline.Batting, batting),
            CreateRating(Discipline.Bowling, bowling)
        );
    }

    /// <summary>Creates the club's name in golden letters. They are smaller if the name is long.</summary>
    static ShinyText CreateNameOfClub(string name)
    {
        const float MinSize = 46;
        const float MaxSize = 84;
        var style = TextStyles.Huge.WithSize(MaxSize);
        // Scales the largest size by the ratio of available to measured width. A name 1.5 times
        // too wide at 84 gets 56. One that fills only half the width would get 168, so the clamp
        // keeps it at 84, and below 46 the clamp puts legibility before the fit.
        float fittingSize = MaxSize * MaxNameWidth / Texts.MeasureWidth(name, style);
        return new(
            name,
            style.WithSize(Math.Clamp(fittingSize, MinSize, MaxSize)),
            Fill.Vertical(Palette.GoldLight, Palette.Gold, Palette.GoldDeep),
            new(0xFF5A2A08)
        )
        {
            // The height doesn't depend on the letter size, so a long name leaves the tiles below
            // it where they are.
            Height = 100,
        };
    }

    /// <summary>
    /// Both rows grow equally, so they share the height that the crest, the texts and the buttons
    /// leave over.
    /// </summary>
    static Row CreateTileRow(params Panel[] tiles) =>
        new()
        {
            Grow = 1,
            Gap = Space.Medium,
            Align = Align.Stretch,
            Children = tiles,
        };

    protected override void StartAnimation()
    {
        foreach (var (i, tile) in tiles.Index())
        {
            // The tiles start .16 seconds apart, at .3, .46, .62 and .78, so the last one reaches
            // its full size after 1.18 seconds.
            float delay = .3f + i * .16f;
            // Hidden and shrunk right away, not after the delay. Otherwise the tile would be seen
            // at full size until its turn comes.
            tile.Alpha = 0;
            tile.Scale = .6f;
            tile.FadeTo(1, .2f, delay: delay);
            tile.ScaleTo(1, .4f, Ease.Back, delay);
        }
    }

    static DisciplineRating CreateRating(Discipline discipline, float stars) =>
        new(discipline) { Stars = Rounding.ToWholeStars(stars) };

    /// <summary>Draws two coins next to each other, and a third one between them, a little higher.</summary>
    static void DrawMoney(SKCanvas canvas, SKRect area)
    {
        const float CoinSize = 124;
        float distance = area.Width * .24f;
        float lowerY = area.Top + area.Height * .46f;
        float upperY = area.Top + area.Height * .3f;
        Coins.DrawMoney(canvas, area.MidX - distance, lowerY, CoinSize);
        Coins.DrawMoney(canvas, area.MidX + distance, lowerY, CoinSize);
        // Drawn last, so that it lies in front of the two lower coins where they overlap.
        Coins.DrawMoney(canvas, area.MidX, upperY, CoinSize);
    }

    static void DrawShirts(SKCanvas canvas, SKRect area, Shirt shirt)
    {
        shirt.Draw(canvas, area.MidX - 70, area.Top + 104, 112, "7");
        shirt.Draw(canvas, area.MidX + 70, area.Top + 104, 112, "18");
        // The larger middle shirt comes last and covers the inner edges of the other two.
        shirt.Draw(canvas, area.MidX, area.Top + 112, 150, "1");
    }

    static void DrawTraining(SKCanvas canvas, SKRect area, Shirt shirt)
    {
        // Keeps the picture out of the lowest 60 of the tile, where the text is. The shade is 130
        // high, so it still darkens the lowest 70 of the picture.
        var pictureArea = new SKRect(area.Left, area.Top, area.Right, area.Bottom - 60);
        TrainingPicture.Draw(canvas, pictureArea, Exercise.Batting, shirt.CreateAppearance());
    }

    /// <summary>Creates a tile with a picture, and a text such as "18 players" in front of it.</summary>
    /// <param name="ratings">Shown next to the text.</param>
    static Panel CreateTile(
        Action<SKCanvas, SKRect> drawPicture,
        string figure,
        string name,
        params DisciplineRating[] ratings
    )
    {
        var text = new Row
        {
            Gap = Space.Small,
            Children =
            [
                new Label(figure, TextStyles.BigTitle) { Shadow = true },
                new Label(name, TextStyles.Note.WithColor(Palette.Text)) { Grow = 1 },
                .. ratings,
            ],
        };
        return new()
        {
            Grow = 1,
            Background = (canvas, area) =>
            {
                // The order matters: the shade has to lie over the picture but behind the text,
                // which is a child of the panel.
                drawPicture(canvas, area);
                DrawShade(canvas, area);
            },
            Children = [new Spacer(), text],
        };
    }

    /// <summary>Darkens the lower end of a picture, so that the text in front of it can be read.</summary>
    static void DrawShade(SKCanvas canvas, SKRect area)
    {
        var shadedArea = new SKRect(area.Left, area.Bottom - 130, area.Right, area.Bottom);
        var fill = Fill.Vertical(Palette.PanelLow.WithOpacity(0), Palette.PanelLow.WithOpacity(.95f), Palette.PanelLow);
        canvas.DrawBox(shadedArea, 0, fill);
    }
}
