namespace Vantrel.Game;

/// <summary>Announces the result of the club's league match, unless the manager has just seen it.</summary>
sealed class LeagueResultNews : News
{
    protected override string[] Types => [PopupKind.LeagueResult, "QUALIFIER_LEAGUE_MATCH_RESULT"];

    public override NewsPriority Priority => NewsPriority.Result;

    public override StoryLine GetStoryLine(NewsPopup popup) =>
        new(Icon.Cricket, Palette.Cyan, $"League result: {popup.LeagueMatchResultData.Match.ResultMessage}", "match");

    public override async Task Show(NewsPopupController controller, NewsPopup popup)
    {
        var game = controller.Game;
        var data = popup.LeagueMatchResultData;
        int read = game.Page?.Route switch
        {
            ToWatch route => route.Id,
            ToPlayedMatch route => route.Id,
            ToMatchSummary route => route.Id,
            _ => 0,
        };
        if (read == data.Match.Id)
            return;
        game.Events.LogForNewManager("MATCH_SUMMARY_POPUP_SEEN");
        var view = new LeagueResultView(data, game.Manager.ClubId);
        await controller.Show(view);
        game.Events.LogForNewManager($"MATCH_SUMMARY_POPUP_{view.LoggedChoice}");
        if (view.NextRoute is { } next)
            game.Go(next);
        if (view.OpensKit && await controller.RedeemKit(data.KitId, data.IsCoachCardLimitReached) is { } kit)
            await game.OpenKit(kit);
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
        var match = data.Match;
        var (own, other) = match.SidesOf(ownTeamId);
        var go = new Button("The match", data.CanOpenKit ? ButtonKind.Secondary : ButtonKind.Primary)
        {
            Icon = Icon.ClipboardText,
            Grow = 1.3f,
            Active = data.HasMatchPage,
            Pressed = OpenAction(new ToPlayedMatch(match.Id), "GO_TO_MATCH_CLICKED"),
        };
        var revenge = ResultParts.CreateRevengeButton(data);
        revenge.Active =
            match.OutcomeFor(ownTeamId) == MatchOutcome.Lost
            && data is { CanOpenKit: false, GlintcoinsForRevenge: >= 1 };
        revenge.Pressed = () =>
        {
            LoggedChoice = "REVENGE_BUTTON_CLICKED";
            Run(() => OpenRevenge(match.Id));
        };
        var kit = new VictoryKitPanel(match.OutcomeFor(ownTeamId), data);
        kit.OpenButton.Pressed = () =>
        {
            OpensKit = true;
            LoggedChoice = "KIT_CLICKED";
            ClosePopup();
        };
        kit.CoachButton.Active = false;
        var achievements = new PressableArea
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
        details = new()
        {
            Gap = Space.Medium,
            Children =
            [
                ResultParts.CreateTitle(match.OutcomeFor(ownTeamId)),
                new Paragraph(
                    $"{match.Title} · {Format.Capitalized(match.ResultMessage)}",
                    TextStyles.Body.In(Palette.Muted)
                )
                {
                    Align = .5f,
                    MaxLines = 2,
                },
                new Paragraph(match.Consequence, TextStyles.SmallName.In(Palette.Gold))
                {
                    Align = .5f,
                    MaxLines = 3,
                    Active = match.Consequence != "",
                },
                new Row { Gap = Space.Medium, Children = [Side(own, isOwn: true), Side(other, isOwn: false)] },
                new Row
                {
                    Gap = Space.Small,
                    Align = Align.Stretch,
                    Children = [.. Facts()],
                },
                achievements,
            ],
        };
        contents = new() { Gap = Space.Medium, Children = [details, kit, revenge] };
        var ok = new Button("OK", ButtonKind.Secondary)
        {
            Grow = .8f,
            Pressed = data.HasMatchPage ? ClosePopup : OpenAction(new ToHome(), LoggedChoice),
        };
        return new Dialog(contents, ok, go);
    }

    /// <summary>
    /// Opens the popup for a revenge match. This popup stays open until the manager has sent the challenge, which leads
    /// to another page.
    /// </summary>
    async Task OpenRevenge(int matchId)
    {
        var game = GameManager.Of(this)!;
        var page = game.Page;
        game.Go(new ToRevenge(matchId, "challenge_from_match_summary_revenge"));
        await game.Screen!.Time.Until(() => game.Page != page);
        ClosePopup();
    }

    /// <summary>A side's crest, score and name. Pressing them leads to the club.</summary>
    PressableArea Side(MatchSide side, bool isOwn) =>
        new()
        {
            Name = side.Name,
            Grow = 1,
            Corner = Space.Corner,
            Pressed = OpenAction(new ToTeam(side.TeamId, "challenge_popup"), "OPPOSITION_TEAM_CLICKED"),
            Child = new Column
            {
                Gap = Space.Tiny,
                Align = Align.Center,
                Children =
                [
                    new ClubCrest(side.Logo, 92),
                    new Label(side.RawScore, TextStyles.Score.In(side.HasLost ? Palette.Muted : Palette.Text)),
                    new Label($"{side.Overs} overs", TextStyles.SmallNote) { Active = side.Overs != "" },
                    new Label(side.Name, TextStyles.SmallName.In(isOwn ? Palette.Lime : Palette.Text))
                    {
                        Width = 280,
                        Align = .5f,
                    },
                ],
            },
        };

    IEnumerable<Node> Facts()
    {
        if (data.LeaguePosition > 0)
            yield return Fact(
                Ordinal.Of(data.LeaguePosition),
                "in the table",
                data.PositionChange == 0
                    ? null
                    : new IconView(
                        data.PositionChange < 0 ? Icon.MenuUp : Icon.MenuDown,
                        data.PositionChange < 0 ? Palette.Lime : Palette.Red,
                        40
                    )
            );
        yield return Income(
            data.Match.PrizeMoney,
            "win bonus",
            data.Match.OutcomeFor(ownTeamId) == MatchOutcome.Lost
                ? "Losses don't give any win bonuses."
                : "Winning league matches grants us a win bonus!"
        );
        yield return data.Match.HomeTeamId == ownTeamId
            ? Income(
                data.Match.TicketsIncome,
                "ticket sales (home)",
                "Revenue generated by fans watching the match at our home stadium!"
            )
            : Income(
                data.Match.TicketsIncome,
                "ticket sales (away)",
                "Tickets are only sold when matches are played in our home stadium."
            );
    }

    static PressableArea Income(int amount, string name, string explanation) =>
        new()
        {
            Grow = 1,
            Corner = Space.Corner,
            Child = Fact(Format.Money(amount), name),
            Tip = () => new Hint(explanation),
        };

    static Panel Fact(string figure, string name, Node? sign = null) =>
        new()
        {
            Grow = 1,
            Gap = 0,
            Padding = Space.Small,
            Align = Align.Center,
            Children =
            [
                new Row
                {
                    Height = 44,
                    Children =
                        sign == null
                            ? [new Label(figure, TextStyles.Figure)]
                            : [new Label(figure, TextStyles.Figure), sign],
                },
                new Label(name, TextStyles.SmallNote),
            ],
        };
}
