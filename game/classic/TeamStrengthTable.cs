namespace Vantrel.Game;

/// <summary>Compares the batting and bowling stars of two sides on a scoreboard. The higher value is gold.</summary>
public sealed class TeamStrengthTable : Column
{
    const float ColumnWidth = 78;

    readonly Side own = new();
    readonly Side other = new();

    public TeamStrengthTable()
    {
        Gap = 6;
        var heads = new Row
        {
            Gap = 8,
            Height = 20,
            Children = [new Spacer(), CreateHeading(Icon.Cricket, "Bat"), CreateHeading(Icon.Baseball, "Bowl")],
        };
        Children = [heads, own, other];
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
                new Label(name, TextStyles.Label.Sized(16).In(Palette.Cream.Opacity(.8f))),
            ],
        };

    public void ShowClubs(string ownName, string ownLogo, string name, string logo)
    {
        own.Show(ownName, ownLogo);
        other.Show(name, logo);
    }

    /// <param name="other">Null if the other side's players aren't known yet.</param>
    public void ShowStars((float Batting, float Bowling) own, (float Batting, float Bowling)? other)
    {
        this.own.Show(own, other ?? default);
        this.other.Show(other, own);
    }

    sealed class Side : Row
    {
        readonly ClubCrest crest = new("", 48);
        readonly Label name = new("", TextStyles.Heading.Sized(27).In(Palette.Cream)) { Grow = 1, Shadow = true };
        readonly FlipPlate batting = new("", TextStyles.Figure.Sized(32)) { Width = ColumnWidth };
        readonly FlipPlate bowling = new("", TextStyles.Figure.Sized(32)) { Width = ColumnWidth };

        public Side()
        {
            Gap = 8;
            Children = [crest, name, batting, bowling];
        }

        public void Show(string name, string logo)
        {
            this.name.Text = name;
            crest.Source = logo;
        }

        public void Show((float Batting, float Bowling)? stars, (float Batting, float Bowling) others)
        {
            Show(batting, stars?.Batting, others.Batting);
            Show(bowling, stars?.Bowling, others.Bowling);
        }

        static void Show(FlipPlate plate, float? stars, float others)
        {
            int? shown = stars == null ? null : Rounding.WholeStars(stars.Value);
            plate.Alpha = shown == null ? 0 : 1;
            plate.Text = $"{shown}";
            plate.TextColor = shown > Rounding.WholeStars(others) ? Palette.Gold : Palette.Cream;
        }
    }
}
