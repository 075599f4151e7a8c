namespace Vantrel.Game;

[Page(PageNames.Achievements, "Achievements", Icon.Medal, Feature = Feature.Achievements)]
public sealed record ToAchievements : Route;

/// <summary>
/// Shows the manager's active achievements and the next ones, collects their rewards, and swaps active achievements for
/// others.
/// </summary>
public sealed class AchievementsController : BaseController<AchievementsView, ToAchievements>
{
    const int MemberFeatureGroupId = 5;

    protected override void OnStart()
    {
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

    void Refresh() => Load(View, ApiHelper.GetAchievementsPage(), data =>
        {
            if (data.TrackPageVisit)
                Game.Events.Log("ACHIEVEMENTS_PAGE_VISITED");
            View.Show(data, Game.Manager);
            foreach (var (row, achievement) in View.Achievements.Rows.Zip(data.ActiveAchievements))
            {
                row.Collect.Pressed = () => Run(() => CollectReward(row, achievement));
                row.Swap.Pressed = () => Run(() => ShowSwapOptions(row, achievement));
                if (Game.Manager.IsMember)
                    row.Swap.SetEnabled(achievement.CanSwap, Refusals.NoSwaps);
                else if (!achievement.CanSwap)
                    row.Swap.Icon = Icon.Crown;
            }
            // if the manager uses the keyboard, focus the first reward that can be collected, not the button that finds
            // a match
            if (
                RootView.Screen?.Focus is { IsFromKeyboard: true, Node: null } keys
                && View.Achievements.Rows.FirstOrDefault(row => row.Collect.Active) is { } reached
            )
                keys.MoveTo(reached.Collect);
        });

    async Task CollectReward(AchievementRow row, AchievementProgress achievement)
    {
        var before = Game.Manager;
        string status = "";
        // the two statuses below count as refusals, although they mean that the reward has been paid, or soon will be
        await Request(ApiHelper.CollectAchievementReward(achievement.Id), refused: answer =>
        {
            status = answer.Status ?? "";
            if (status is not (ResponseStatus.Processed or "WAITING_FOR_PROCESSING"))
                Game.Dialogs.ShowToast(answer);
            else
                Game.Server.UpdateManager(answer.CurrentUserData);
        });
        if (status is not (ResponseStatus.Processed or "WAITING_FOR_PROCESSING"))
            return;
        row.Collect.Enabled = false;
        if (status != ResponseStatus.Processed)
            return;
        Game.Audio.PlayOneShot(Sounds.Coins);
        var after = Game.Manager;
        if (achievement.ReputationAward > 0)
            Game.Rewards.AnimateReputation(
                row.Collect,
                before.LevelProgressPercentage,
                after.ManagerLevel > before.ManagerLevel ? 100 : after.LevelProgressPercentage
            );
        if (achievement.GlintcoinsAward > 0)
            Game.Rewards.AnimateGlintcoins(row.Collect, before.Glintcoins, after.Glintcoins);
        if (achievement.MoneyAward > 0)
            Game.Rewards.AnimateMoney(row.Collect, before.Money, after.Money);
        await RealSeconds(1.2);
        Refresh();
        // show this last, because the assistant would hide the purses while coins fly to them
        if (achievement.CoachCardAward.HasCards)
            Game.Dialogs.ShowAssistantToast($"{achievement.CoachCardAward.Description}: check your card inventory!");
    }

    async Task ShowSwapOptions(AchievementRow row, AchievementProgress achievement)
    {
        string title = achievement.Title.ToUpperInvariant();
        if (!achievement.CanSwap)
        {
            Game.Events.LogPurchase(title + "_CORVY_SWAP_CLICKED");
            Game.OfferMembership(MemberFeatureGroupId, "Achivements");
            return;
        }
        Game.Events.LogPurchase($"SWAP_FROM_{title}_CLICKED");
        if (await Request(ApiHelper.GetAchievementSwaps(achievement.Id), loading: "Loading..") is not { } options)
            return;
        View.ShowOptions(row, options.Achievements);
        Game.Dialogs.ShowToast("Choose the achievement you want to activate");
        foreach (var (option, next) in View.Options.Rows.Zip(options.Achievements))
            option.Take.Pressed = () => Run(() => Swap(achievement, next));
    }

    async Task Swap(AchievementProgress from, AchievementProgress to)
    {
        Game.Events.LogPurchase($"SWAP_TO_{to.Title.ToUpperInvariant()}_CLICKED");
        Game.Dialogs.HideToast();
        bool isStreak = from.Title == AchievementProgress.Juggernaut;
        string words = isStreak
            ? "Your winning streak will be reset if you swap the Juggernaut achievement."
            : $"\"{to.Title}\" will replace \"{from.Title}\", which keeps its progress.";
        if (await Game.Dialogs.Confirm("Swap achievements?", words, loses: isStreak))
            await Request(ApiHelper.SwapAchievement(from.Id, to.Id));
        Refresh();
    }
}
