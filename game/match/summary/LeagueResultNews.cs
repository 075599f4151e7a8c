namespace Vantrel.Game;

/// <summary>Announces the result of the club's league match, unless the manager has just seen it.</summary>
sealed class LeagueResultNews : News
{
    /// <summary>
    /// Stands for the ID of the open match if none is open. The news has this ID too if its match no longer exists, and
    /// then isn't shown either.
    /// </summary>
    const int NoMatch = 0;

    protected override string[] Types => [PopupKind.LeagueResult, "QUALIFIER_LEAGUE_MATCH_RESULT"];

    public override NewsPriority Priority => NewsPriority.Result;

    public override StoryLine GetStoryLine(NewsPopup popup) =>
        new(Icon.Cricket, Palette.Cyan, $"League result: {popup.LeagueMatchResultData.Match.ResultMessage}", "match");

    public override async Task Show(NewsPopupController controller, NewsPopup popup)
    {
        var game = controller.Game;
        var data = popup.LeagueMatchResultData;
        bool isMatchOpen = FindOpenMatch(game) == data.Match.Id;
        if (isMatchOpen)
            return;
        game.Events.LogForNewManager("MATCH_SUMMARY_POPUP_SEEN");
        var view = new LeagueResultView(data, game.Manager.ClubId);
        await controller.Show(view);
        game.Events.LogForNewManager($"MATCH_SUMMARY_POPUP_{view.LoggedChoice}");
        if (view.NextRoute is { } next)
            game.Go(next);
        if (view.OpensKit)
            await OpenKit(controller, data);
    }

    /// <summary>Returns the ID of the match that the manager is looking at, or <see cref="NoMatch"/>.</summary>
    static int FindOpenMatch(GameManager game) =>
        game.Page?.Route switch
        {
            ToWatch route => route.Id,
            ToPlayedMatch route => route.Id,
            ToMatchSummary route => route.Id,
            _ => NoMatch,
        };

    static async Task OpenKit(NewsPopupController controller, LeagueMatchResultData data)
    {
        var kit = await controller.RedeemKit(data.KitId, data.IsCoachCardLimitReached);
        if (kit != null)
            await controller.Game.OpenKit(kit);
    }

    /// <summary>
    /// Makes the home page reload its data, since it only stops showing this match once the manager knows the result.
    /// </summary>
    public override void OnSeen(NewsPopupController controller, IReadOnlyList<NewsPopup> popups) =>
        controller.Game.Home.Invalidate();
}

/// <summary>
/// Sums up the result of a league match: the scores, the club's place in the table, the income and the rewards.
/// </summary>
sealed class LeagueResultView(LeagueMatchResultData data, int ownTeamId) : PopupView
{
    const int MaxAchievements = 3;

    readonly Match match = data.Match;
    readonly MatchOutcome outcome = data.Match.OutcomeFor(ownTeamId);
    Column? details,
        contents;

    /// <summary>
    /// The page that the manager has chosen to open next, such as the match or a club. Null if they just closed the
    /// popup.
    /// </summary>
    public Route? NextRoute { get; private set; }

    /// <summary>Whether the manager has chosen to open the victory kit.</summary>
    public bool OpensKit { get; private set; }

    /// <summary>The name under which the manager's choice is logged.</summary>
    public string LoggedChoice { get; private set; } = "CLOSED";

    /// <summary>Returns an action that closes the popup, after which a page is opened.</summary>
    Action OpenAction(Route next, string choice) =>
        () =>
        {
            NextRoute = next;
            LoggedChoice = choice;
            ClosePopup();
        };

    /// <summary>
    /// Keyboard navigation starts with the kit if it can be opened, and otherwise with the buttons at the bottom.
    /// </summary>
    protected override Node? TabStartsAfter => data.CanOpenKit ? details : contents;

    protected override Node Build()
    {
        var matchButton = new Button("The match", data.CanOpenKit ? ButtonKind.Secondary : ButtonKind.Primary)
        {
            Icon = Icon.ClipboardText,
            Grow = 1.3f,
            Active = data.HasMatchPage,
            Pressed = OpenAction(new ToPlayedMatch(match.Id), "GO_TO_MATCH_CLICKED"),
        };
        var okButton = new Button("OK", ButtonKind.Secondary)
        {
            Grow = .8f,
            Pressed = data.HasMatchPage ? ClosePopup : OpenAction(new ToHome(), LoggedChoice),
        };
        details = CreateDetails();
        contents = new() { Gap = Space.Medium, Children = [details, CreateKitPanel(), CreateRevengeButton()] };
        return new Dialog(contents, okButton, matchButton);
    }

    Column CreateDetails()
    {
        var (own, opponent) = match.SidesOf(ownTeamId);
        string result = $"{match.Title} · {Format.Capitalized(match.ResultMessage)}";
        var resultText = new Paragraph(result, TextStyles.Body.WithColor(Palette.Muted)) { Align = .5f, MaxLines = 2 };
        var consequence = new Paragraph(match.Consequence, TextStyles.SmallName.WithColor(Palette.Gold))
        {
            Align = .5f,
            MaxLines = 3,
            Active = match.Consequence != "",
        };
        var sides = new Row
        {
            Gap = Space.Medium,
            Children = [CreateSide(own, isOwn: true), CreateSide(opponent, isOwn: false)],
        };
        return new()
        {
            Gap = Space.Medium,
            Children =
            [
                ResultParts.CreateTitle(outcome),
                resultText,
                consequence,
                sides,
                CreateFacts(),
                CreateAchievements(),
            ],
        };
    }

    PressableArea CreateAchievements() =>
        new()
        {
            Name = "Achievements",
            Active = data.AchievementGains.Count > 0,
            Pressed = OpenAction(new ToReputation(), "GO_TO_MRP_PAGE_CLICKED"),
            Child = new Column
            {
                Gap = Space.Medium,
                Children = [.. data.AchievementGains.Take(MaxAchievements).Select(gain => new AchievementGain(gain))],
            },
        };

    VictoryKitPanel CreateKitPanel()
    {
        var panel = new VictoryKitPanel(outcome, data);
        panel.CoachButton.Active = false;
        panel.OpenButton.Pressed = () =>
        {
            OpensKit = true;
            LoggedChoice = "KIT_CLICKED";
            ClosePopup();
        };
        return panel;
    }

    Button CreateRevengeButton()
    {
        bool isOffered = data.GlintcoinsForRevenge >= 1 && !data.CanOpenKit;
        var button = ResultParts.CreateRevengeButton(data);
        button.Active = outcome == MatchOutcome.Lost && isOffered;
        button.Pressed = () =>
        {
            LoggedChoice = "REVENGE_BUTTON_CLICKED";
            Run(OpenRevenge);
        };
        return button;
    }

    /// <summary>
    /// Opens the popup for a revenge match. This popup stays open until the manager has sent the challenge, which leads
    /// to another page.
    /// </summary>
    async Task OpenRevenge()
    {
        var game = GameManager.FindFor(this)!;
        var page = game.Page;
        game.Go(new ToRevenge(match.Id, "challenge_from_match_summary_revenge"));
        await game.Screen!.Time.Until(() => game.Page != page);
        ClosePopup();
    }

    /// <summary>A side's crest, score and name. Pressing them leads to the club.</summary>
    PressableArea CreateSide(MatchSide side, bool isOwn)
    {
        var scoreStyle = TextStyles.Score.WithColor(side.HasLost ? Palette.Muted : Palette.Text);
        var nameStyle = TextStyles.SmallName.WithColor(isOwn ? Palette.Lime : Palette.Text);
        var contents = new Column
        {
            Gap = Space.Tiny,
            Align = Align.Center,
            Children =
            [
                new ClubCrest(side.Logo, 92),
                new Label(side.RawScore, scoreStyle),
                new Label($"{side.Overs} overs", TextStyles.SmallNote) { Active = side.Overs != "" },
                new Label(side.Name, nameStyle) { Width = 280, Align = .5f },
            ],
        };
        return new()
        {
            Name = side.Name,
            Grow = 1,
            Corner = Space.Corner,
            Pressed = OpenAction(new ToTeam(side.TeamId, "challenge_popup"), "OPPOSITION_TEAM_CLICKED"),
            Child = contents,
        };
    }

    /// <summary>Shows the club's place in the table, and what it has earned with the match.</summary>
    Row CreateFacts()
    {
        var facts = new Row { Gap = Space.Small, Align = Align.Stretch };
        if (data.LeaguePosition > 0)
            facts.Add(CreateFact(Ordinal.Of(data.LeaguePosition), "in the table", CreatePositionArrow()));
        facts.Add(CreateWinBonus());
        facts.Add(CreateTicketIncome());
        return facts;
    }

    PressableArea CreateWinBonus() =>
        CreateIncome(
            match.PrizeMoney,
            "win bonus",
            outcome == MatchOutcome.Lost
                ? "Losses don't give any win bonuses."
                : "Winning league matches grants us a win bonus!"
        );

    PressableArea CreateTicketIncome() =>
        match.HomeTeamId == ownTeamId
            ? CreateIncome(
                match.TicketsIncome,
                "ticket sales (home)",
                "Revenue generated by fans watching the match at our home stadium!"
            )
            : CreateIncome(
                match.TicketsIncome,
                "ticket sales (away)",
                "Tickets are only sold when matches are played in our home stadium."
            );

    /// <summary>Shows whether the club has moved up or down in the table. Null if it has done neither.</summary>
    IconView? CreatePositionArrow()
    {
        const float Size = 40;
        return data.PositionChange switch
        {
            < 0 => new(Icon.MenuUp, Palette.Lime, Size),
            > 0 => new(Icon.MenuDown, Palette.Red, Size),
            _ => null,
        };
    }

    static PressableArea CreateIncome(int amount, string name, string explanation) =>
        new()
        {
            Grow = 1,
            Corner = Space.Corner,
            Child = CreateFact(Format.Money(amount), name),
            Tip = () => new Hint(explanation),
        };

    /// <param name="sign">A picture beside the figure, or null for none.</param>
    static Panel CreateFact(string figure, string name, Node? sign = null)
    {
        var figureRow = new Row { Height = 44, Children = [new Label(figure, TextStyles.Figure)] };
        if (sign != null)
            figureRow.Add(sign);
        return new()
        {
            Grow = 1,
            Gap = 0,
            Padding = Space.Small,
            Align = Align.Center,
            Children = [figureRow, new Label(name, TextStyles.SmallNote)],
        };
    }
}
