namespace Vantrel.Game;

/// <summary>The club's league match is over, and the manager hasn't watched it.</summary>
sealed class LeagueResultNews : News
{
    protected override string[] Types => ["LEAGUE_MATCH_RESULT", "QUALIFIER_LEAGUE_MATCH_RESULT"];

    public override async Task Tell(UniversalPopupController desk, UniversalPopup popup)
    {
        var (game, data) = (desk.Game, popup.LeagueMatchResultData);
        if (game.Page?.Way is ToLiveMatch watched && watched.Id == data.Match.Id || game.Page?.Way is ToPlayedMatch read && read.Id == data.Match.Id) return;
        game.Events.LogNewUser("MATCH_SUMMARY_POPUP_SEEN");
        var view = new LeagueResultView(data, game.CurrentUserData?.TeamId ?? 0);
        await desk.Show(view);
        if (view.WantsRevenge)
        {
            game.Events.LogNewUser("MATCH_SUMMARY_POPUP_REVENGE_BUTTON_CLICKED");
            game.Go(new ToRevenge(data.Match.Id, "challenge_from_match_summary_revenge"));
        }
        if (!view.Goes) return;
        game.Events.LogNewUser("MATCH_SUMMARY_POPUP_GO_TO_MATCH_CLICKED");
        game.Go(new ToMatchSummary(data.Match.Id));
    }
}

/// <summary>A result in a nutshell: the scores, what they mean for the table, and what the match has brought.</summary>
sealed class LeagueResultView(LeagueMatchResultData data, int ownTeamId) : PopupView
{
    const int MostAchievements = 3;

    /// <summary>To the match, where a kit may wait.</summary>
    public bool Goes { get; private set; }

    /// <summary>To another match against the winners.</summary>
    public bool WantsRevenge { get; private set; }

    protected override Node Build()
    {
        var match = data.Match;
        var (own, other) = match.SidesOf(ownTeamId);
        var go = new Button(data.CanRedeemChest ? "Open the kit" : "The match")
        {
            Icon = data.CanRedeemChest ? Icon.Gift : Icon.ClipboardText, Grow = 1.3f, Active = data.RedirectToMatchPage, Pressed = () =>
            {
                Goes = true;
                Leave();
            },
        };
        var revenge = new Button("Revenge", ButtonKind.Secondary)
        {
            Grow = 1.2f, Active = match.OutcomeFor(ownTeamId) == MatchOutcome.Lost && data is { CanRedeemChest: false, GlintcoinsForRevenge: >= 1 },
            Pressed = () =>
            {
                WantsRevenge = true;
                Leave();
            },
        };
        return new Dialog(new Column
        {
            Gap = Space.Medium,
            Children =
            [
                MatchSummaryView.Shout(match.OutcomeFor(ownTeamId)),
                new Label(AppHelper.FirstCharToUpper(match.ResultMessage), Letter.Body.In(Palette.Quiet)) { Align = .5f },
                new Row { Gap = Space.Medium, Children = [Side(own, isOwn: true), Side(other, isOwn: false)] },
                new Row { Gap = Space.Small, Cross = Cross.Stretch, Children = [.. Facts()] },
                .. data.MatchAchievementsData.Take(MostAchievements).Select(Achievement),
            ],
        }, new Button("OK", ButtonKind.Secondary) { Grow = .8f, Pressed = Leave }, revenge, go);
    }

    static Column Side(MatchSide side, bool isOwn) => new()
    {
        Grow = 1, Gap = Space.Tiny, Cross = Cross.Center,
        Children =
        [
            new ClubCrest(side.Logo, 92), new Label(side.Performance, Letter.Score.In(side.Lost ? Palette.Quiet : Palette.Text)),
            new Label(side.Name, Letter.SmallName.In(isOwn ? Palette.Lime : Palette.Text)) { Width = 280, Align = .5f },
        ],
    };

    IEnumerable<Node> Facts()
    {
        if (data.LeagueRank > 0)
            yield return Fact(
                Ordinal.Of(data.LeagueRank), "in the table",
                data.ChangeInRank == 0 ? null : new Symbol(data.ChangeInRank < 0 ? Icon.MenuUp : Icon.MenuDown, data.ChangeInRank < 0 ? Palette.Lime : Palette.Red, 40));
        if (data.Match.MatchWinAmount > 0) yield return Fact($"${AppHelper.FormatMoney(data.Match.MatchWinAmount)}", "for the win");
        if (data.Match.TicketsIncome > 0) yield return Fact($"${AppHelper.FormatMoney(data.Match.TicketsIncome)}", "from tickets");
    }

    static Panel Fact(string figure, string name, Node? sign = null) => new()
    {
        Grow = 1, Gap = 0, Padding = Space.Small, Cross = Cross.Center,
        Children =
        [
            new Row { Height = 44, Children = sign == null ? [new Label(figure, Letter.Figure)] : [new Label(figure, Letter.Figure), sign] },
            new Label(name, Letter.SmallNote),
        ],
    };

    static Row Achievement(UserMatchStats achievement) => new()
    {
        Gap = Space.Medium,
        Children =
        [
            new Picture(achievement.TypeImageUrl, 56),
            new Column
            {
                Grow = 1, Gap = Space.Tiny,
                Children =
                [
                    new Label(achievement.Title, Letter.SmallName),
                    new Bar((achievement.CurrentValue + achievement.Increased) / (float)Math.Max(1, achievement.MaxValue), Palette.Gold),
                ],
            },
            new Label(achievement.Increased > 0 ? $"+{AppHelper.FormatNumber(achievement.Increased)}" : $"{achievement.Increased}", Letter.SmallFigure.In(Palette.Lime)),
        ],
    };
}
