namespace Vantrel.Game;

/// <summary>Shows an opponent on the ladder, and how they compare with the manager's own team.</summary>
public sealed class OpponentCard : Panel
{
    // the difficulties between which an opponent counts as even
    const float MinEven = .4f;
    const float MaxEven = .6f;

    readonly ClubCrest crest = new("", 104);
    readonly Label name = new("", TextStyles.Name);
    readonly Label manager = new("", TextStyles.Note);
    readonly StrengthBar batting = new("Bat", Palette.Gold);
    readonly StrengthBar bowling = new("Bowl", Palette.Cyan);
    readonly Pill chance = new("", Palette.Gold) { Filled = true };

    /// <param name="main">Whether this is the recommended opponent. Their card is highlighted, and their button is the
    /// page's main button.</param>
    public OpponentCard(bool main)
    {
        Grow = 1;
        Justify = .5f;
        Tone = main ? Tone.Lit : Tone.Normal;
        Padding = new Inset(Space.Medium, Space.Small);
        PlayButton = new("Play", main ? ButtonKind.Primary : ButtonKind.Secondary)
        {
            Name = nameof(PlayButton),
            Icon = Icon.Play,
            Width = 160,
            Height = 80,
        };
        if (main)
            manager.Style = TextStyles.Note.WithColor(Palette.Text);
        var details = new Column
        {
            Grow = 1,
            Gap = Space.Small,
            Children = [new Column { Children = [name, manager] }, batting, bowling],
        };
        var rightSide = new Column
        {
            Gap = Space.Small,
            Align = Align.Center,
            Children = [chance, PlayButton],
        };
        Add(new Row { Gap = Space.Medium, Children = [crest, details, rightSide] });
    }

    public Button PlayButton { get; }

    /// <param name="scale">The strength at which a bar is full.</param>
    public void Show(Team team, Team own, float scale)
    {
        crest.Source = team.User.ClubLogoUrl;
        name.Text = team.Name;
        manager.Text = $"{team.User.UserName} · {Format.Number(team.RankingPoints)}".TrimStart(' ', '·');
        batting.Show(team.BattingStars, team.BattingStrength / scale, own.BattingStrength / scale);
        bowling.Show(team.BowlingStars, team.BowlingStrength / scale, own.BowlingStrength / scale);
        (chance.Text, chance.Color) = team.Difficulty switch
        {
            < MinEven => ("Easier", Palette.Green),
            <= MaxEven => ("Even", Palette.Gold),
            _ => ("Harder", Palette.Red),
        };
    }

    /// <summary>
    /// Shows a team's stars, and a bar for its strength today. A notch marks the strength of the manager's own team.
    /// </summary>
    sealed class StrengthBar : Row
    {
        readonly Bar bar;
        readonly Label figure = new("", TextStyles.SmallFigure) { Width = 56, Align = 1 };

        public StrengthBar(string name, SKColor color)
        {
            Gap = Space.Small;
            bar = new(0, color) { Grow = 1 };
            Add(new Label(name, TextStyles.Label.WithColor(Palette.Text)) { Width = 46 });
            Add(bar);
            Add(figure);
        }

        public void Show(float stars, float strength, float ownStrength)
        {
            bar.Value = strength;
            bar.Notch = ownStrength;
            figure.Text = $"{Rounding.ToWholeStars(stars)}";
        }
    }
}
