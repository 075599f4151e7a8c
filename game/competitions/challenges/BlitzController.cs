namespace Vantrel.Game;

/// <param name="Fee">The price of each match in Glintcoins.</param>
/// <param name="Pitch">A pitch made for these matches, or null for the one of the manager's own ground.</param>
[Page("BlitzResultPopup", "Blitz", Icon.FastForward, Place = PagePlace.Above)]
public sealed record ToBlitz(int TeamId, string TeamName, string TeamLogo, int Matches, int Fee, CustomPitch? Pitch = null) : Route;

/// <summary>
/// Plays one match after the other until all have been played, the manager leaves, or the server refuses one, for example for
/// lack of Glintcoins.
/// </summary>
public sealed class BlitzController : BaseController<BlitzResultsView, ToBlitz>
{
    /// <summary>The seconds between two results, so that each can be seen.</summary>
    const double Pause = .35;

    int next = ClubRules.BlitzesOfADay, fee;
    bool plays;

    protected override void Start()
    {
        fee = Args.Fee;
        var own = Game.Manager;
        View.Score.Show(own.ClubLogoUrl, own.TeamName, Args.TeamLogo, Args.TeamName);
        View.Score.LeadTo(own.ClubId, Args.TeamId);
        View.Fewer.Pressed = () => View.Offer(--next, fee);
        View.PlayOne.Pressed = () => Again(1, "PLAY_FROM_SUMMARY_1");
        View.PlayMore.Pressed = () => Again(next, $"PLAY_FROM_SUMMARY_{next}x");
        View.Begin(Args.Matches);
        Run(() => Play(Args.Matches, Args.Pitch));
    }

    /// <summary>Refreshes the home page and the page below the popup, which show both clubs.</summary>
    protected override void Ended()
    {
        Game.Home.Outdate();
        Game.Frame?.LookAgain();
    }

    /// <summary>Plays another round, always on the home pitch, even if a pitch was made for the first one.</summary>
    void Again(int matches, string log)
    {
        if (!plays && Game.CanPlayBlitz(matches, fee, log)) Run(() => Play(matches, pitch: null));
    }

    async Task Play(int matches, CustomPitch? pitch)
    {
        (plays, next) = (true, ClubRules.BlitzesOfADay);
        View.Offer(next, fee);
        View.Admit(false);
        Game.Audio.PlayAlone(Sounds.ClapIn);
        int reputation = Game.Manager.ReputationPoints, left = next, timeToRest = 0;
        for (int i = 0; i < matches && !View.IsLeaving; i++)
        {
            var address = ApiHelper.RecentMatchPlayNowBlitzChallenge(Args.TeamId, pitch == null ? 0 : 1, pitch?.Batting ?? 0, pitch?.Seam ?? 0,
                pitch?.Spin ?? 0, 1);
            if (await Request(address) is not { } played) break;
            // earlier results stay until there are new ones
            if (i == 0) View.Begin(matches);
            (fee, left, timeToRest) = (played.BlitzMatchCreditsMultiplier, played.MatchesLeft, played.TimeToRest);
            foreach (var match in played.MatchData) View.Add(match, Game.Manager.ClubId, () => View.Go(new ToMatchSummary(match.Id)));
            View.Reputation = Game.Manager.ReputationPoints - reputation;
            View.ShowAchievements(played.MatchAchievementsData);
            foreach (var risen in played.PlayersExperienceLogData) View.AddLevels(risen.PlayerName, Math.Max(1, risen.MatchesCount));
            await RealSeconds(Pause);
        }
        if (View.Score.IsEmpty)
        {
            Close();
            return;
        }
        View.End();
        if (left > 0) next = Math.Min(next, left);
        View.Offer(next, fee);
        plays = false;
        if (timeToRest > 0)
        {
            View.Admit(false, BlitzData.Tired(timeToRest));
            await Due(timeToRest);
        }
        View.Admit(true);
    }
}
