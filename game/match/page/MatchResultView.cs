namespace Vantrel.Game;

/// <summary>Shows the result of a match, with graphs, scorecards and commentary.</summary>
public sealed class MatchResultView : LoadedView
{
    /// <summary>The numbers of the tabs.</summary>
    public const int Story = 0;
    public const int FirstInnings = 1;
    public const int SecondInnings = 2;
    public const int Commentary = 3;

    public readonly ResultScene Result = new();
    public readonly IconButton BookmarkButton = new(Icon.BookmarkOutline, 52);
    public readonly IconButton ChatButton = new(Icon.Chat, 52);
    public readonly IconButton ShareButton = new(Icon.Camera, 52);
    public readonly IconButton InfoButton = new(Icon.InformationVariant, 52);

    public readonly Tabs Tabs = new(
        ("Story", Icon.ChartLine),
        ("1st innings", Icon.Numeric1BoxOutline),
        ("2nd innings", Icon.Numeric2BoxOutline),
        ("Commentary", Icon.MessageText)
    );

    /// <summary>Replays the match ball by ball.</summary>
    public readonly Button WatchButton = new("Watch", ButtonKind.Secondary)
    {
        Icon = Icon.Play,
        Width = 230,
        Height = Space.MainButton,
    };

    /// <summary>Leads to the summary of the match. Only visible if the manager's club has played in it.</summary>
    public readonly Button SummaryButton = new("Summary")
    {
        Icon = Icon.Trophy,
        Grow = 1,
        Height = Space.MainButton,
    };

    /// <summary>
    /// Starts a match against the winners at once. Only visible if the manager's club didn't play in the match that is
    /// shown.
    /// </summary>
    public readonly Button ChallengeButton = new("Play the winners", ButtonKind.Secondary)
    {
        Icon = Icon.LightningBolt,
        Grow = 1,
        Height = Space.MainButton,
    };

    /// <summary>Says what the result means for the cup in which the match was played. Hidden if empty.</summary>
    readonly Paragraph meaning = new("", TextStyles.SmallName.In(Palette.Gold)) { Align = .5f, MaxLines = 3 };
    readonly Column consequence;
    readonly ContentSwitcher deck = new() { Grow = 1 };

    public MatchResultView()
    {
        Currencies = [];
        HasFooter = true;
        consequence = new() { Padding = new Inset(0, Space.Medium, 0, 0), Children = [meaning] };
        Tabs.Changed += deck.Show;
    }

    protected override Node BuildContents() =>
        new Column
        {
            Children =
            [
                new Node
                {
                    Children =
                    [
                        Result,
                        new Column
                        {
                            Anchor = new(1, 0),
                            Shift = new(-Space.Medium, Space.Medium),
                            Width = 52,
                            Gap = Space.Small,
                            Children = [BookmarkButton, ChatButton, ShareButton, InfoButton],
                        },
                    ],
                },
                new Column
                {
                    Grow = 1,
                    Gap = Space.Medium,
                    Padding = new Inset(Space.Edge, 0, Space.Edge, 0),
                    Children = [consequence, Tabs, deck],
                },
                Page.Footer(WatchButton, SummaryButton, ChallengeButton),
            ],
        };

    /// <param name="clubId">The ID of the manager's club.</param>
    public void Show(MatchViewPage page, int clubId)
    {
        var match = page.Match;
        bool isOwn = match.Involves(clubId);
        SummaryButton.Active = isOwn;
        ChallengeButton.Active = !isOwn && match.WinnerTeamId > 0;
        WatchButton.Grow = SummaryButton.Active || ChallengeButton.Active ? 0 : 1;
        // after a defeat, the summary explains what went wrong, and the button says so
        if (!match.AreScorecardsDeleted && match.OutcomeFor(clubId) == MatchOutcome.Lost)
        {
            SummaryButton.Text = "How to do better";
            SummaryButton.Icon = Icon.TrendingUp;
        }
        // the name and round of a cup leave no room for the stadium
        Subtitle = Format.Facts(match.Occasion, match.GetDate(), match.Occasion == "" ? match.StadiumName : "");
        meaning.Text = match.Consequence;
        consequence.Active = match.Consequence != "";
        InfoButton.Tip = () => new Hint(match.GetInformation());
        Result.Show(match);
        BookmarkButton.Icon = page.BookmarkId == -1 ? Icon.BookmarkOutline : Icon.Bookmark;
        Tabs.Active = !match.AreScorecardsDeleted;
        WatchButton.Active = !match.AreScorecardsDeleted;
        deck.DestroyChildren();
        if (match.AreScorecardsDeleted)
        {
            deck.Add(new EmptyList(match.GetReasonForNoScorecard()));
            return;
        }
        foreach (
            var build in new Func<Node>[]
            {
                () => new MatchStory(match),
                () => new Scorecard(match, match.FirstInnings, page),
                () => new Scorecard(match, match.SecondInnings, page),
                () => new OverByOver(match),
            }
        )
            deck.Add(
                new LazyNode(() =>
                    Page.Scrollable(new Column { Padding = new Inset(0, 0, 0, Space.Medium), Children = [build()] })
                )
            );
    }
}
