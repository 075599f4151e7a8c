namespace Vantrel.Game;

/// <summary>What is written down of a match: the cards of both innings, all that was said, and the runs as graphs.</summary>
public enum MatchBookPart { FirstInnings, SecondInnings, Commentary, Graphs }

/// <summary>A match to read in, as it stands when the book is opened.</summary>
public sealed class MatchBook : PopupView
{
    readonly Match match;

    public readonly IconButton Close = new(Icon.Close);
    public readonly Tabs Parts = new(
        ("1st innings", Icon.Numeric1BoxOutline), ("2nd innings", Icon.Numeric2BoxOutline), ("Commentary", Icon.MessageText), ("Graphs", Icon.ChartLine));

    public MatchBook(Match match, MatchBookPart part)
    {
        this.match = match;
        Close.Pressed = Leave;
        Parts.Choose((int)part, tell: false);
    }

    protected override Node Build()
    {
        var commentary = new Scroll { Child = new CommentaryList(match) };
        var deck = new Deck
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
        Parts.Changed += Show;
        Show(Parts.Chosen);
        return new Panel
        {
            Corner = 32,
            Gap = Space.Medium,
            Height = Screen.PageHeight,
            Children =
            [
                new Row { Gap = Space.Medium, Children = [new Column { Grow = 1, Children = [new Label("The match", Letter.Title), Place()] }, Close] },
                Parts,
                deck,
            ],
        };

        void Show(int part)
        {
            deck.Show(part);
            // the last words are at its end
            if (part == (int)MatchBookPart.Commentary) commentary.Run(async () =>
            {
                await Screen!.Time.NextFrame();
                commentary.Position = 1;
            });
        }
    }

    Label Place() => new(
        string.Join(" · ", new[] { match.stadium_name, match.tickets_sold > 0 ? $"{AppHelper.formatNumber(match.tickets_sold)} spectators" : "" }.Where(text => text != "")),
        Letter.Note);
}
