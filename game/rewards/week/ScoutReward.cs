namespace Vantrel.Game;

/// <summary>Tells the manager what the youth scout has gained from a collected daily reward.</summary>
static class ScoutReward
{
    /// <param name="bonus">The collected bonus, as a percentage of the reward. If the reward itself was collected
    /// earlier, only the bonus is shown.</param>
    public static void ShowGain(GameManager game, DailyLoginRewardData today, int bonus)
    {
        var scout = today.ScoutJerseys;
        int gained = (today.IsAlreadyClaimed ? 0 : 100) + bonus;
        if (
            today.JerseyPointsRewards is [var jersey, ..]
            && scout.Jerseys.Find(one => one.Rarity == jersey.Rarity) is { } held
        )
        {
            int more = DailyLoginRewardData.BonusOn(jersey.Points, bonus);
            held.Points = (held.Points + more) % Math.Max(1, held.PointsPerJersey);
            game.PopupLayer.Add(ScoutGainPanel.OfJersey(held, DailyLoginRewardData.BonusOn(jersey.Points, gained)));
        }
        else if (
            today.TalentPoints is [.., var points]
            && scout.Talents.Find(level => level.Rarity == points.Rarity) is { } level
        )
        {
            int more = DailyLoginRewardData.BonusOn(points.Points, bonus);
            level.TalentPoints = Math.Min(level.MaxTalentPoints, level.TalentPoints + more);
            if (level.TalentPoints < level.MaxTalentPoints)
                game.PopupLayer.Add(
                    ScoutGainPanel.OfPoints(level, DailyLoginRewardData.BonusOn(points.Points, gained))
                );
            else if (!today.ShowLimitInfo)
                game.Dialogs.ShowAssistantToast("You can't collect any more talent points. Scout a young player now!");
        }
        // open the youth scout's page, if it is unlocked, when the manager gets their first scout points, and whenever
        // they get a jersey to use there
        bool isOpen = game.LockedUntilLevel(Feature.YouthScout) == null;
        if (
            today.TalentPoints.Count == 0
            || !isOpen
            || !game.Assistant.Advise(RewardLessons.DailyScoutPoints, () => game.Go(new ToScout()))
        )
        {
            game.Events.LogForNewManager("DAILY_LOGIN_CROSS_DISMISSED");
            if (isOpen && today is { IsAlreadyClaimed: false, Jerseys.Count: > 0 })
                game.Go(new ToScout());
        }
        if (today.ShowLimitInfo)
            game.Dialogs.ShowMessage(
                today.LimitHeading,
                today.LimitText + string.Concat(today.ReachedLimits.Select(limit => $"{limit.Message}\n"))
            );
    }
}
