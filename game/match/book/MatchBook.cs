namespace Vantrel.Game;

/// <summary>What is written down of a match: the cards of both innings, all that was said, and the runs as graphs.</summary>
public enum MatchBookPart { FirstInnings, SecondInnings, Commentary, Graphs }

/// <summary>A match to read in, as it stands when the book is opened.</summary>
public sealed class MatchBook : PopupView
{
    readonly Match match;
    readonly Deck deck;
    readonly Scroll commentary;

    public readonly IconButton Close = new(Icon.Close);
    public readonly Tabs Parts = new(
        ("1st innings", Icon.Numeric1BoxOutline), ("2nd innings", Icon.Numeric2BoxOutline), ("Commentary", Icon.MessageText), ("Graphs", Icon.ChartLine));

    public MatchBook(Match match, MatchBookPart part)
    {
        this.match = match;
        commentary = new() { Child = new CommentaryList(match) };
        deck = new()
        {
            Grow = 1,
            Children =
            [
                new Later(() => new Scroll { Child = new InningsCard(match, match.first_innings) }),
                new Later(() => new Scroll { Child = new InningsCard(match, match.second_innings) }),
                commentary,
                new Later(() => new Scroll { Child = new MatchGraphs(match) }),
            ],
        };
        Parts.Choose((int)part);
        Parts.Changed += Show;
        Close.Pressed = Leave;
    }

    protected override Node Build() =>
        new Sheet(new Column { Grow = 1, Children = [new Label("The match", Letter.Title), new Label(Where, Letter.Note)] }, Close, Parts, deck);

    string Where => match.tickets_sold > 0 ? $"{match.stadium_name} · {AppHelper.formatNumber(match.tickets_sold)} spectators" : match.stadium_name;

    protected override void OnStart()
    {
        base.OnStart();
        Show(Parts.Chosen);
    }

    void Show(int part)
    {
        deck.Show(part);
        // the last words are at its end
        commentary.Position = 1;
    }
}
