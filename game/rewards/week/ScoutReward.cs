namespace Vantrel.Game;

/// <summary>Tells the manager what the youth scout has gained from a collected daily reward.</summary>
static class ScoutReward
{
    /// <param name="bonus">The collected bonus, in percent of the reward. If the reward itself was collected earlier, only the bonus is shown.</param>
    public static void ShowGain(GameManager game, DailyLoginRewardData today, int bonus)
    {
        var (scout, gained) = (today.ScoutPageData, (today.AlreadyClaimed ? 0 : 100) + bonus);
        if (today.JerseyPointsRewards is [var jersey, ..] && scout.JerseysData.Find(shirts => shirts.JerseyLevel == jersey.JerseyLevel) is { } shirts)
        {
            int more = DailyLoginRewardData.BonusOn(jersey.JerseyPoints, bonus);
            shirts.JerseysPoints = (shirts.JerseysPoints + more) % Math.Max(1, shirts.JerseysMaxPoints);
            game.PopupLayer.Add(ScoutGainPanel.OfJersey(shirts, DailyLoginRewardData.BonusOn(jersey.JerseyPoints, gained)));
        }
        else if (today.ScoutPoints is [.., var points] && scout.ScoutPlayersData.Find(level => level.Level == points.Level) is { } level)
        {
            int more = DailyLoginRewardData.BonusOn(points.Points, bonus);
            level.ScoutPoints = Math.Min(level.MaxScoutPoints, level.ScoutPoints + more);
            if (level.ScoutPoints < level.MaxScoutPoints) game.PopupLayer.Add(
                ScoutGainPanel.OfPoints(level, DailyLoginRewardData.BonusOn(points.Points, gained)));
            else if (!today.LimitReachedStatusShouldShowInfo) game.Dialogs.ShowAssistantToast("Your Talent Points are at Max! Scout Youth Player Now");
        }
        // once the youth scout is unlocked, opens his page for the first scout points, and for a jersey, with which he can call a young player
        bool isOpen = game.LockedUntilLevel(Feature.YouthScout) == null;
        if (today.ScoutPoints.Count == 0 || !isOpen || !game.Assistant.Advise(RewardLessons.DailyScoutPoints, () => game.Go(new ToScout())))
        {
            game.Events.LogNewUser("DAILY_LOGIN_CROSS_DISMISSED");
            if (isOpen && today is { AlreadyClaimed: false, ScoutJersey.Count: > 0 }) game.Go(new ToScout());
        }
        if (today.LimitReachedStatusShouldShowInfo) game.Dialogs.ShowMessage(
            today.LimitReachedStatusHeading, today.LimitReachedStatusText + string.Concat(today.LimitReachedStatus.Select(limit => $"{limit.Message}\n")));
    }
}
