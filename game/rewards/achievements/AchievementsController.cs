namespace Vantrel.Game;

/// <param name="Collects">Whether to collect all rewards immediately, because the manager has already asked for
/// them on another page.</param>
[Page(PageNames.Achievements, "Achievements", Icon.Medal, Feature = Feature.Achievements)]
public sealed record ToAchievements(bool Collects = false) : Route
{
    /// <summary>Ignores <see cref="Collects"/>, so that the page isn't in the history twice.</summary>
    public bool Equals(ToAchievements? other) => base.Equals((Route?)other);

    public override int GetHashCode() => base.GetHashCode();
}

/// <summary>
/// Shows the manager's active achievements and the next ones, collects their rewards, and swaps active achievements for
/// others.
/// </summary>
public sealed class AchievementsController : BaseController<AchievementsView, ToAchievements>
{
    const int MemberFeatureGroupId = 5;

    /// <summary>Whether to collect all rewards as soon as the achievements are shown.</summary>
    bool collectsOnArrival;

    /// <summary>Whether rewards are flying to the purses. Their achievements stay in place until then.</summary>
    bool isCollecting;

    /// <summary>When the manager comes back, rewards wait for another press.</summary>
    public override Route ReturnRoute => new ToAchievements();

    /// <summary>Holds back celebrations, such as that of a new level, while they would cover the flying rewards.</summary>
    public override Attention Attention => isCollecting ? Attention.All : base.Attention;

    protected override void OnStart()
    {
        collectsOnArrival = Args.Collects;
        Wire(View.HelpButton, new ToGameManualCategory(ManualTopic.Goals, ExpandRowNumber: 3));
        View.FindMatchButton.Pressed = () => Game.Frame!.FindMatch("challenge_from_achivements_page");
        View.KeepButton.Pressed = () => OnBack();
        View.CountdownCompleted = Refresh;
        Subscribe(Rooms.OfManager(Game.Manager.UserId), () =>
        {
            // don't refresh while the manager is choosing a replacement for an achievement
            if (!View.Options.Active)
                Refresh();
        });
    }

    protected override void OnResumed() => Refresh();

    /// <summary>
    /// While the manager is choosing a replacement for an achievement, cancels the swap instead of leaving the page.
    /// </summary>
    public override bool OnBack()
    {
        if (!View.Options.Active)
            return false;
        Game.Dialogs.HideToast();
        Refresh();
        return true;
    }

    void Refresh() => Load(View, ApiHelper.GetAchievementsPage(), ShowAchievements);

    void ShowAchievements(AchievementsPage data)
    {
        if (isCollecting)
            return;
        if (data.TrackPageVisit)
            Game.Events.Log("ACHIEVEMENTS_PAGE_VISITED");
        View.Show(data, Game.Manager);
        foreach (var (row, achievement) in View.Achievements.Rows.Zip(data.ActiveAchievements))
        {
            row.Collect.Pressed = () => Run(() => CollectRewards(data.ActiveAchievements));
            row.Swap.Pressed = () => Run(() => ShowSwapOptions(row, achievement));
            if (Game.Manager.IsMember)
                row.Swap.SetEnabled(achievement.CanSwap, Refusals.NoSwaps);
            else if (!achievement.CanSwap)
                row.Swap.Icon = Icon.Crown;
        }
        FocusFirstReward();
        if (!collectsOnArrival)
            return;
        // only once, even if the page is refreshed at once
        collectsOnArrival = false;
        Run(() => CollectRewards(data.ActiveAchievements));
    }

    /// <summary>
    /// If the manager uses the keyboard, focuses the first reward that can be collected, not the button that finds a
    /// match.
    /// </summary>
    void FocusFirstReward()
    {
        if (RootView.Screen?.Focus is not { IsFromKeyboard: true, Node: null } focus)
            return;
        var rowWithReward = View.Achievements.Rows.FirstOrDefault(row => row.Collect.Active);
        if (rowWithReward != null)
            focus.MoveTo(rowWithReward.Collect);
    }

    /// <summary>Collects the rewards of all completed achievements, one after another.</summary>
    async Task CollectRewards(List<AchievementProgress> achievements)
    {
        // the manager may have pressed the button of the next achievement, too
        if (isCollecting)
            return;
        isCollecting = true;
        foreach (var (row, achievement) in View.Achievements.Rows.Zip(achievements))
            if (achievement.IsCollectionPending)
                await CollectReward(row, achievement);
        isCollecting = false;
        Refresh();
    }

    async Task CollectReward(AchievementRow row, AchievementProgress achievement)
    {
        var managerBefore = Game.Manager;
        string status = await RequestReward(achievement);
        if (!IsAccepted(status))
            return;
        row.Collect.Enabled = false;
        // an accepted reward may also be waiting to be paid later
        bool isPaid = status == ResponseStatus.Processed;
        if (!isPaid)
            return;
        Game.Audio.PlayOneShot(Sounds.Coins);
        AnimateReward(row, achievement, managerBefore);
        await RealSeconds(1.2);
    }

    /// <summary>Requests the payment of a reward, and returns the status of the response.</summary>
    async Task<string> RequestReward(AchievementProgress achievement)
    {
        string status = "";
        // all statuses count as refusals, even those which mean that the reward has been paid, or soon will be
        await Request(ApiHelper.CollectAchievementReward(achievement.Id), refused: answer =>
        {
            status = answer.Status ?? "";
            if (IsAccepted(status))
                Game.Server.UpdateManager(answer.CurrentUserData);
            else
                Game.Dialogs.ShowToast(answer);
        });
        return status;
    }

    /// <summary>Whether the status means that a reward has been paid, or soon will be.</summary>
    static bool IsAccepted(string status) => status is ResponseStatus.Processed or "WAITING_FOR_PROCESSING";

    void AnimateReward(AchievementRow row, AchievementProgress achievement, CurrentUserData managerBefore)
    {
        var manager = Game.Manager;
        if (achievement.ReputationAward > 0)
        {
            bool hasNewLevel = manager.ManagerLevel > managerBefore.ManagerLevel;
            Game.Rewards.AnimateReputation(
                row.Collect,
                managerBefore.LevelProgressPercentage,
                hasNewLevel ? 100 : manager.LevelProgressPercentage
            );
        }
        if (achievement.GlintcoinsAward > 0)
            Game.Rewards.AnimateGlintcoins(row.Collect, managerBefore.Glintcoins, manager.Glintcoins);
        if (achievement.MoneyAward > 0)
            Game.Rewards.AnimateMoney(row.Collect, managerBefore.Money, manager.Money);
    }

    async Task ShowSwapOptions(AchievementRow row, AchievementProgress achievement)
    {
        string title = achievement.Title.ToUpperInvariant();
        if (!achievement.CanSwap)
        {
            Game.Events.LogSalesEvent(title + "_CORVY_SWAP_CLICKED");
            Game.OfferMembership(MemberFeatureGroupId, "Achivements");
            return;
        }
        Game.Events.LogSalesEvent($"SWAP_FROM_{title}_CLICKED");
        if (await Request(ApiHelper.GetAchievementSwaps(achievement.Id), loading: "Loading..") is not { } options)
            return;
        View.ShowOptions(row, options.Achievements);
        Game.Dialogs.ShowToast("Choose the achievement you want to activate");
        foreach (var (optionRow, option) in View.Options.Rows.Zip(options.Achievements))
            optionRow.Take.Pressed = () => Run(() => Swap(achievement, option));
    }

    async Task Swap(AchievementProgress current, AchievementProgress replacement)
    {
        Game.Events.LogSalesEvent($"SWAP_TO_{replacement.Title.ToUpperInvariant()}_CLICKED");
        Game.Dialogs.HideToast();
        bool losesStreak = current.Title == AchievementProgress.Juggernaut;
        string question = losesStreak
            ? "Your winning streak will be reset if you swap the Juggernaut achievement."
            : $"\"{replacement.Title}\" will replace \"{current.Title}\", which keeps its progress.";
        if (await Game.Dialogs.Confirm("Swap achievements?", question, loses: losesStreak))
            await Request(ApiHelper.SwapAchievement(current.Id, replacement.Id));
        Refresh();
    }
}
