namespace Vantrel.Game;

/// <summary>Tells the manager what the youth scout has gained from a collected daily reward.</summary>
/// <param name="bonus">The collected bonus, as a percentage of the reward.</param>
sealed class ScoutReward(GameManager game, DailyLoginRewardData today, int bonus)
{
    public void ShowGain()
    {
        var scout = today.ScoutJerseys;
        var jerseyPoints = today.JerseyPointsRewards.FirstOrDefault();
        var jerseys = scout.Jerseys.Find(held => held.Rarity == jerseyPoints?.Rarity);
        var talentPoints = today.TalentPoints.LastOrDefault();
        var talent = scout.Talents.Find(progress => progress.Rarity == talentPoints?.Rarity);
        if (jerseyPoints != null && jerseys != null)
            ShowJerseyPoints(jerseys, jerseyPoints.Points);
        else if (talentPoints != null && talent != null)
            ShowTalentPoints(talent, talentPoints.Points);
        LeadToScout();
        if (today.ShowLimitInfo)
            ShowLimits();
    }

    /// <param name="points">The points in today's reward, without the bonus.</param>
    void ShowJerseyPoints(HeldJerseys jerseys, int points)
    {
        int pointsWithBonus = jerseys.Points + DailyLoginRewardData.CalculateBonus(points, bonus);
        jerseys.Points = pointsWithBonus % Math.Max(1, jerseys.PointsPerJersey);
        game.PopupLayer.Add(ScoutGainPanel.OfJersey(jerseys, GetCollectedPoints(points)));
    }

    /// <param name="points">The points in today's reward, without the bonus.</param>
    void ShowTalentPoints(TalentProgress talent, int points)
    {
        int pointsWithBonus = talent.TalentPoints + DailyLoginRewardData.CalculateBonus(points, bonus);
        talent.TalentPoints = Math.Min(talent.MaxTalentPoints, pointsWithBonus);
        if (talent.TalentPoints < talent.MaxTalentPoints)
            game.PopupLayer.Add(ScoutGainPanel.OfPoints(talent, GetCollectedPoints(points)));
        // if today's points exceeded the limit, ShowLimits explains it
        else if (!today.ShowLimitInfo)
        {
            string rarity = talent.RarityName.ToLowerInvariant();
            game.Dialogs.ShowAssistantToast(
                $"You can't collect any more talent points. Your next {rarity} jersey will make room!"
            );
        }
    }

    /// <summary>
    /// Returns how many points the manager has just collected: the reward with its bonus or, if the reward itself was
    /// collected earlier, only the bonus.
    /// </summary>
    int GetCollectedPoints(int points)
    {
        int percentage = today.IsAlreadyClaimed ? bonus : 100 + bonus;
        return DailyLoginRewardData.CalculateBonus(points, percentage);
    }

    /// <summary>
    /// Opens the youth scout's page, if it is unlocked, when the manager gets their first scout points, and whenever
    /// they get a jersey to use there.
    /// </summary>
    void LeadToScout()
    {
        bool isUnlocked = game.LockedUntilLevel(Feature.YouthScout) == null;
        bool isAdvised =
            isUnlocked
            && today.TalentPoints.Count > 0
            && game.Assistant.Advise(RewardLessons.DailyScoutPoints, () => game.Go(new ToScout()));
        if (isAdvised)
            return;
        game.Events.LogForNewManager("DAILY_LOGIN_CROSS_DISMISSED");
        bool hasNewJersey = !today.IsAlreadyClaimed && today.Jerseys.Count > 0;
        if (isUnlocked && hasNewJersey)
            game.Go(new ToScout());
    }

    void ShowLimits()
    {
        string limits = string.Concat(today.ReachedLimits.Select(limit => $"{limit.Message}\n"));
        game.Dialogs.ShowMessage(today.LimitHeading, today.LimitText + limits);
    }
}
