using System.Text.Json.Serialization;

namespace Vantrel.Game;

[Page(PageNames.FiveOverLadder, "5-over ladder", Icon.SwordCross)]
public sealed record ToFiveOverLadder(
    int MatchId = ToFiveOverLadder.NoMatch,
    [property: JsonPropertyName("has_recieved_rewards_for_match")] bool HasReceivedRewards = false,
    [property: JsonPropertyName("challenger_team_old_tier_id")] int OldTierId = 0,
    [property: JsonPropertyName("challenger_team_new_tier_id")] int NewTierId = 0,
    [property: JsonPropertyName("animation_image_path")] string NewTierGroup = "",
    [property: JsonPropertyName("group_name")] string NewTierName = "",
    [property: JsonPropertyName("group_level")] string NewTierMessage = ""
) : Route
{
    /// <summary>The <see cref="MatchId"/> if the manager doesn't come from a match.</summary>
    public const int NoMatch = -1;
}

/// <summary>Shows the manager's place on the five-over ladder, and starts ladder matches.</summary>
public sealed partial class FiveOverLadderController : BaseController<FiveOverLadderView, ToFiveOverLadder>
{
    LadderPage ladder = new();

    bool HasBeenPromoted => Args.OldTierId < Args.NewTierId;

    /// <summary>
    /// Omits the results of the last match, so that they aren't announced again when the manager returns to the page.
    /// </summary>
    public override Route ReturnRoute => new ToFiveOverLadder();

    protected override void OnStart()
    {
        Game.Events.LogForNewManager("F5_LADDER_PAGE_VISIT");
        if (HasBeenPromoted)
            ShowPromotionPopup();
        View.Tier.Pressed = () => OpenDetails(FiveOverLadderTab.Rewards);
        View.Tier.RankButton.Pressed = () => OpenDetails(FiveOverLadderTab.Leaderboard);
        View.Goal.Pressed = ShowRewardLimits;
        View.RulesButton.Pressed = () => Game.Dialogs.ShowLongMessage(ladder.Rules, "The ladder");
        View.Quest.CollectButton.Pressed = () => Run(OpenDailyQuest);
        View.Quest.CountdownCompleted = () => Refresh();
        View.LineupButton.Pressed = () => Run(SetLineup);
        View.NewOpponentsButton.Pressed = () => Run(GetNewOpponents);
        // refresh when the squad changes, as the opponents are rated by comparison with the manager's team
        SubscribeToMessages(Rooms.SquadOf(Game.Manager.UserId), () => Refresh());
        Refresh(then: () => Run(OnFirstShown));
        Run(AwaitNewDay);
    }

    async Task OpenDailyQuest()
    {
        await Game.OpenPopup(new ToDailyGoals(Collects: true)).UntilClosed();
        Refresh();
    }

    /// <summary>Refreshes the page at midnight, when the limit on rewarded wins is reset.</summary>
    async Task AwaitNewDay()
    {
        int secondsLeft = Game.Home.Data?.SecondsUntilTomorrow ?? 0;
        if (secondsLeft <= 0)
            return;
        await Countdown(secondsLeft + 1);
        Refresh();
    }

    /// <summary>
    /// Shows what the last match has changed. A win is added to the goal last, when no popup covers the page any more.
    /// </summary>
    async Task OnFirstShown()
    {
        bool hasWon = Args.HasReceivedRewards;
        if (hasWon)
            View.Goal.HideLastWin();
        if (ShouldAskForContactDetails())
            await Game.OpenPopup(new ToContactDetails()).UntilClosed();
        else
        {
            PointAtOpponent();
            if (HasClimbToShow)
                await ShowClimb();
        }
        if (hasWon)
            View.Goal.AnimateLastWin();
    }

    /// <summary>Returns true only once, when the server wants the details and the page has nothing else to tell.</summary>
    bool ShouldAskForContactDetails()
    {
        bool mayAsk = ladder.ShowContactDetailPopup && !HasBeenPromoted && !Game.HasNews;
        return mayAsk && TryMarkAsSeen("contact_details_asked");
    }

    /// <summary>
    /// Whether the manager comes from a match that has changed their place in the leaderboard. A promotion has a popup of
    /// its own.
    /// </summary>
    bool HasClimbToShow
    {
        get
        {
            bool isAfterMatch = Args.MatchId != ToFiveOverLadder.NoMatch;
            return isAfterMatch && !HasBeenPromoted && !ladder.HasCoachCardRewards;
        }
    }

    /// <param name="then">Called once the ladder is shown.</param>
    void Refresh(Action? then = null)
    {
        Load(View, CreateLadderRequest(), Show, refused: OfferToRejoin);

        void Show(LadderPage page)
        {
            ladder = page;
            SaveOpponents();
            ShowLadder();
            Run(ShowTierProgress);
            then?.Invoke();
        }
    }

    void ShowLadder()
    {
        View.Show(ladder);
        foreach (var (card, team) in View.Opponents.Zip(ladder.Opponents))
            card.PlayButton.Pressed = () =>
            {
                if (card == View.MainOpponent)
                    Game.Events.LogForNewManager("F5_LADDER_FIND_OPPONENT_BUTTON_CLICKED");
                Run(() => Play(team));
            };
    }

    async Task ShowTierProgress()
    {
        var rewards = await Request(ApiHelper.GetLadderRewards(), refused: _ => { });
        if (rewards != null)
            View.Tier.ShowProgress(ladder.UserTeam.RankingPoints, rewards.Tiers);
    }

    void OfferToRejoin(ApiResponse refusal)
    {
        if (refusal.Status != ResponseStatus.HasLeftLadder)
            return;
        var button = new Button("Rejoin") { Icon = Icon.Podium, Pressed = () => Run(Rejoin) };
        View.Part.ShowMessage(refusal.GetErrorMessage(), button);
    }

    async Task Rejoin()
    {
        Game.Events.LogForNewManager("LF5_REJOIN_CLICKED");
        if (await Request(ApiHelper.JoinLadder()) != null)
            Game.Go(new ToFiveOverLadder());
    }

    async Task SetLineup()
    {
        Game.Events.LogForNewManager("LF5_SETLINEUP_CLICKED");
        var lineup = await Request(ApiHelper.GetFiveOverLineup());
        // the manager may have gone to another page in the meantime
        if (lineup == null || !View.IsVisible)
            return;
        // the strength of the manager's team depends on the line-up, so refresh the page when the line-up is saved
        Game.OpenPopup(new ToFiveOverLineup(lineup, lineup.IsElevenPlayerMatch) { Saved = () => Refresh() });
    }

    BaseController OpenDetails(FiveOverLadderTab tab, LadderLeaderboardData? leaderboard = null) =>
        Game.OpenPopup(new ToFiveOverLadderDetails(tab, ladder.UserTeam.RankingPoints, leaderboard));

    /// <summary>
    /// Refreshes the page: the manager may have made room for coach cards or improved players on another page.
    /// </summary>
    protected override void OnResumed() => Refresh();

    /// <summary>Shows the leaderboard after a match, with the change in the manager's place.</summary>
    async Task ShowClimb()
    {
        var board = await Request(ApiHelper.GetLadderLeaderboard(Args.MatchId), refused: _ => { });
        if (board == null || Game.HasNews)
            return;
        await OpenDetails(FiveOverLadderTab.Leaderboard, board).UntilClosed();
    }

    void ShowRewardLimits()
    {
        string reputation = Format.Number(ladder.ReputationWonThisSeason);
        string reputationLimit = Format.Number(ladder.SeasonReputationLimit);
        // the wins of a new manager's quests are rewarded on any day
        string winsLeft = ladder.HasQuest
            ? ""
            : $"Rewarded wins left today: {ladder.RewardedWinsLeft}/{ladder.MaxRewardedWins}\n";
        string text = $"{winsLeft}Reputation this season: {reputation}/{reputationLimit}";
        if (!ladder.HasCoachCardRewards)
        {
            string money = Format.Money(ladder.MoneyWonThisSeason);
            string moneyLimit = Format.Money(ladder.SeasonMoneyLimit);
            text += $"\nMoney this season: {money}/{moneyLimit}";
        }
        Game.Dialogs.ShowMessage("Reward limit", text, "Got it!");
    }

    void ShowPromotionPopup() =>
        Game.Show(new PromotionPopup(Args.NewTierGroup, Args.NewTierName, Args.NewTierMessage));
}
