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
    readonly Paragraph consequence = new("", TextStyles.SmallName.WithColor(Palette.Gold))
    {
        Align = .5f,
        MaxLines = 3,
    };
    readonly Column consequenceArea;
    readonly ContentSwitcher tabContents = new() { Grow = 1 };

    public MatchResultView()
    {
        Currencies = [];
        HasFooter = true;
        consequenceArea = new() { Padding = new Inset(0, Space.Medium, 0, 0), Children = [consequence] };
        Tabs.Changed += tabContents.Show;
    }

    protected override Node BuildContents()
    {
        var buttons = new Column
        {
            Anchor = new(1, 0),
            Shift = new(-Space.Medium, Space.Medium),
            Width = 52,
            Gap = Space.Small,
            Children = [BookmarkButton, ChatButton, ShareButton, InfoButton],
        };
        var details = new Column
        {
            Grow = 1,
            Gap = Space.Medium,
            Padding = new Inset(Space.Edge, 0, Space.Edge, 0),
            Children = [consequenceArea, Tabs, tabContents],
        };
        var footer = Page.Footer(WatchButton, SummaryButton, ChallengeButton);
        return new Column { Children = [new Node { Children = [Result, buttons] }, details, footer] };
    }

    /// <param name="clubId">The ID of the manager's club.</param>
    public void Show(MatchViewPage page, int clubId)
    {
        var match = page.Match;
        // the name and round of a cup leave no room for the stadium
        Subtitle = Format.Facts(match.Occasion, match.GetDate(), match.Occasion == "" ? match.StadiumName : "");
        consequence.Text = match.Consequence;
        consequenceArea.Active = match.Consequence != "";
        InfoButton.Tip = () => new Hint(match.GetInformation());
        Result.Show(match);
        ShowButtons(match, clubId);
        ShowTabs(page);
    }

    /// <summary>Fills the tabs or, if the server has deleted the scorecards, says why there are none.</summary>
    void ShowTabs(MatchViewPage page)
    {
        var match = page.Match;
        Tabs.Active = !match.AreScorecardsDeleted;
        tabContents.DestroyChildren();
        if (match.AreScorecardsDeleted)
        {
            tabContents.Add(new EmptyList(match.GetReasonForNoScorecard()));
            return;
        }
        // in the order of the tabs
        AddTab(() => new MatchStory(match));
        AddTab(() => new Scorecard(match, match.FirstInnings, page));
        AddTab(() => new Scorecard(match, match.SecondInnings, page));
        AddTab(() => new OverByOver(match));
    }

    void ShowButtons(Match match, int clubId)
    {
        bool isOwn = match.Involves(clubId);
        bool canChallenge = !isOwn && match.WinnerTeamId > 0;
        SummaryButton.Active = isOwn;
        ChallengeButton.Active = canChallenge;
        WatchButton.Active = !match.AreScorecardsDeleted;
        WatchButton.Grow = isOwn || canChallenge ? 0 : 1;
        // after a defeat, the summary explains what went wrong, and the button says so
        if (!match.AreScorecardsDeleted && match.OutcomeFor(clubId) == MatchOutcome.Lost)
        {
            SummaryButton.Text = "How to do better";
            SummaryButton.Icon = Icon.TrendingUp;
        }
    }

    /// <param name="createContents">Called when the tab is opened for the first time.</param>
    void AddTab(Func<Node> createContents)
    {
        tabContents.Add(new LazyNode(CreateTab));

        Node CreateTab() =>
            Page.Scrollable(new Column { Padding = new Inset(0, 0, 0, Space.Medium), Children = [createContents()] });
    }
}
