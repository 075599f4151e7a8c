namespace Vantrel.Game;

/// <summary>The three who count at the moment: both batsmen, the one on strike lit, and the bowler.</summary>
public sealed class PlayerCards : Column
{
    readonly PlayerCard striker = new(Icon.Cricket), partner = new(Icon.Cricket), bowler = new(Icon.Baseball);
    readonly Paragraph commentary = new("", Letter.Body) { Lines = 3 };

    public PlayerCards()
    {
        (Gap, Padding) = (Space.Medium, new Inset(Space.Edge, Space.Medium));
        Add(new Panel { Tone = Tone.Well, Height = 112, Along = .5f, Child = commentary });
        Add(new Row { Gap = Space.Small, Cross = Cross.Stretch, Grow = 1, Children = [striker, partner, bowler] });
    }

    public string Commentary { get => commentary.Text; set => commentary.Text = value; }

    public void Show(Match match)
    {
        striker.Show(match.getOnstrikeBatsmanBattingRecord(), onStrike: true);
        partner.Show(match.getOffstrikeBatsmanBattingRecord(), onStrike: false);
        bowler.Show(match.getCurrentlyBowlingPlayersMatchBowlingRecords());
    }
}

/// <summary>A player at work: his name, his stars, and what he has done so far.</summary>
sealed class PlayerCard : Panel
{
    readonly Label first = new("", Letter.Note), last = new("", Letter.Name), figures = new("", Letter.SmallScore), note = new("", Letter.Note);
    readonly Row stars;
    readonly Label power = new("", Letter.SmallFigure);

    public PlayerCard(Icon icon)
    {
        Grow = 1;
        stars = new Row { Gap = Space.Tiny, Children = [new Symbol(Icon.Star, Palette.Gold, 26), power, new Spacer(), new Symbol(icon, Palette.Off, 26)] };
        foreach (var part in new Node[] { stars, first, last, new Spacer(), figures, note }) Add(part);
    }

    public void Show(MatchBattingRecord? batsman, bool onStrike)
    {
        Tone = onStrike && batsman != null ? Tone.Lit : Tone.Normal;
        Show(batsman?.player_name, batsman?.bat_power, $"{batsman?.runs_scored}", batsman == null ? "" : $"off {batsman.balls_faced}");
    }

    public void Show(MatchBowlingRecord? bowler) => Show(
        bowler?.player_name, bowler?.ball_power, bowler == null ? "" : $"{bowler.wickets}/{bowler.runs_conceded}",
        bowler == null ? "" : $"{AppHelper.oversFromBalls(bowler.balls_bowled)} overs");

    void Show(string? name, float? power, string figures, string note)
    {
        stars.Active = name != null;
        last.Text = Player.getLastName(name ?? "");
        first.Text = (name ?? "")[..^last.Text.Length].TrimEnd();
        this.power.Text = $"{power:0.##}";
        (this.figures.Text, this.note.Text) = (figures, note);
    }
}
