/*
 * Lays out a heading row above two rows, one for each side, with a crest, a name and a plate each
 * for batting and bowling. Names and stars are filled in by separate calls, so the clubs can be on
 * show before the stars are known. Each side also receives the stars of its opponent, because the
 * colour of a plate depends on both values.
 */
namespace Vantrel.Game;

/// <summary>Compares the batting and bowling stars of two sides on a scoreboard. The higher value is gold.</summary>
public sealed class TeamStrengthTable : Column
{
    /// <summary>
    /// Shared by the headings and the plates. Together with the equal gaps of the rows, it keeps
    /// each heading above its plates.
    /// </summary>
    const float ColumnWidth = 78;

    readonly Side own = new();
    readonly Side other = new();

    public TeamStrengthTable()
    {
        Gap = 6;
        var headings = new Row
        {
            Gap = 8,
            Height = 20,
            Children = [new Spacer(), CreateHeading(Icon.Cricket, "Bat"), CreateHeading(Icon.Baseball, "Bowl")],
        };
        Children = [headings, own, other];
    }

    static Row CreateHeading(Icon icon, string name) =>
        new()
        {
            Width = ColumnWidth,
            Justify = .5f,
            Gap = 4,
            Children =
            [
                new IconView(icon, Palette.Cream, 18),
                new Label(name, TextStyles.TinyLabel.WithColor(Palette.Cream.WithOpacity(.8f))),
            ],
        };

    public void ShowClubs(string ownName, string ownLogo, string otherName, string otherLogo)
    {
        own.ShowClub(ownName, ownLogo);
        other.ShowClub(otherName, otherLogo);
    }

    /// <param name="other">Null if the other side's players aren't known yet.</param>
    public void ShowStars((float Batting, float Bowling) own, (float Batting, float Bowling)? other)
    {
        // While the other side is unknown, the own stars are compared with zero, so a value that
        // rounds to one star or more is gold.
        this.own.ShowStars(own, other ?? default);
        this.other.ShowStars(other, own);
    }

    sealed class Side : Row
    {
        readonly ClubCrest crest = new("", 48);
        readonly Label name = new("", TextStyles.Heading.WithSize(27).WithColor(Palette.Cream))
        {
            Grow = 1,
            Shadow = true,
        };
        readonly FlipPlate batting = new("", TextStyles.Figure.WithSize(32)) { Width = ColumnWidth };
        readonly FlipPlate bowling = new("", TextStyles.Figure.WithSize(32)) { Width = ColumnWidth };

        public Side()
        {
            Gap = 8;
            Children = [crest, name, batting, bowling];
        }

        public void ShowClub(string name, string logo)
        {
            this.name.Text = name;
            crest.Source = logo;
        }

        /// <param name="stars">Null if the players of this side aren't known yet.</param>
        /// <param name="otherStars">The stars of the other side.</param>
        public void ShowStars((float Batting, float Bowling)? stars, (float Batting, float Bowling) otherStars)
        {
            ShowStars(batting, stars?.Batting, otherStars.Batting);
            ShowStars(bowling, stars?.Bowling, otherStars.Bowling);
        }

        static void ShowStars(FlipPlate plate, float? stars, float otherStars)
        {
            int? wholeStars = stars is { } known ? Rounding.ToWholeStars(known) : null;
            // Compares rounded values, as shown on the plates: 4 against 3 makes the 4 gold, while
            // 4 against 4 leaves both cream. A comparison with null is false, so unknown stars
            // don't count as higher.
            bool isHigher = wholeStars > Rounding.ToWholeStars(otherStars);
            // Unknown stars make the plate transparent instead of inactive, so it keeps its place
            // in the column.
            plate.Alpha = wholeStars == null ? 0 : 1;
            plate.Text = $"{wholeStars}";
            plate.TextColor = isHigher ? Palette.Gold : Palette.Cream;
        }
    }
}
