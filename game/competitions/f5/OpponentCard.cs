namespace Vantrel.Game;

/// <summary>A team that can be played, measured against the manager's own.</summary>
public sealed class OpponentCard : Panel
{
    const float Even = .4f, Harder = .6f;

    readonly Picture crest = new("", 104) { Otherwise = "logo_11" };
    readonly Label name = new("", Letter.Name), manager = new("", Letter.Note);
    readonly StrengthBar batting = new("Bat", Palette.Gold), bowling = new("Bowl", Palette.Cyan);
    readonly Pill chance = new("", Palette.Gold) { Filled = true };

    /// <param name="main">The one that is the best match: it is lit, and its button is the page's main one.</param>
    public OpponentCard(bool main)
    {
        (Grow, Along, Tone) = (1, .5f, main ? Tone.Lit : Tone.Normal);
        Play = new("Play", main ? ButtonKind.Primary : ButtonKind.Secondary) { Name = nameof(Play), Icon = Icon.Play, Width = 160, Height = 80 };
        if (main) manager.Style = Letter.Note.In(Palette.Text);
        Add(new Row
        {
            Gap = Space.Medium,
            Children =
            [
                crest,
                new Column { Grow = 1, Gap = Space.Small, Children = [new Column { Children = [name, manager] }, batting, bowling] },
                new Column { Gap = Space.Small, Cross = Cross.Center, Children = [chance, Play] },
            ],
        });
    }

    public Button Play { get; }

    /// <param name="scale">The strength that fills a bar.</param>
    public void Show(Team team, Team own, float scale)
    {
        crest.Source = team.user.club_logo_url;
        (name.Text, manager.Text) = (team.name, $"{team.user.user_name} · {AppHelper.formatNumber(team.ranking_points)}".TrimStart(' ', '·'));
        batting.Show(team.batting_stars, own.batting_stars, scale);
        bowling.Show(team.bowling_stars, own.bowling_stars, scale);
        (chance.Text, chance.Color) = team.meter_value switch
        {
            < Even => ("Easier", Palette.Green),
            <= Harder => ("Even", Palette.Gold),
            _ => ("Harder", Palette.Red),
        };
    }

    /// <summary>How strong the team is, with a mark where the manager's own stands.</summary>
    sealed class StrengthBar : Row
    {
        readonly Bar bar;
        readonly Label figure = new("", Letter.SmallFigure) { Width = 56, Align = 1 };

        public StrengthBar(string name, SKColor color)
        {
            (Gap, bar) = (Space.Small, new(0, color) { Grow = 1 });
            Add(new Label(name, Letter.Label) { Width = 46 });
            Add(bar);
            Add(figure);
        }

        public void Show(float stars, float own, float scale)
        {
            (bar.Value, bar.Notch) = (stars / scale, own / scale);
            figure.Text = $"{stars:0.#}";
        }
    }
}
