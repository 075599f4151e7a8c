namespace Vantrel.Game;

/// <param name="Fee">The price of each match in Glintcoins.</param>
/// <param name="Pitch">A pitch made for these matches, or null for the manager's home pitch.</param>
[Page("BlitzResultPopup", "Blitz", Icon.FastForward, Placement = PagePlacement.Popup)]
public sealed record ToBlitz(
    int TeamId,
    string TeamName,
    string TeamLogo,
    int Matches,
    int Fee,
    CustomPitch? Pitch = null
) : Route;

/// <summary>
/// Plays the matches one by one, until all have been played, the manager leaves, or the server refuses one, for example
/// because the manager has run out of Glintcoins.
/// </summary>
public sealed class BlitzController : BaseController<BlitzResultsView, ToBlitz>
{
    /// <summary>The pause after each result, in seconds. Gives the manager time to read the result.</summary>
    const double ResultInterval = .35;

    int nextMatches = ClubRules.BlitzesPerDay;
    int fee;
    bool isPlaying;

    protected override void OnStart()
    {
        fee = Args.Fee;
        var own = Game.Manager;
        View.Score.Show(own.ClubLogoUrl, own.TeamName, Args.TeamLogo, Args.TeamName);
        View.Score.LinkClubs(own.ClubId, Args.TeamId);
        View.FewerButton.Pressed = () =>
        {
            nextMatches--;
            View.ShowNextRound(nextMatches, fee);
        };
        View.PlayOneButton.Pressed = () => PlayAgain(1, "PLAY_FROM_SUMMARY_1");
        View.PlayMoreButton.Pressed = () => PlayAgain(nextMatches, $"PLAY_FROM_SUMMARY_{nextMatches}x");
        View.StartRound(Args.Matches);
        Run(() => PlayRound(Args.Matches, Args.Pitch));
    }

    /// <summary>
    /// Refreshes the home page and the page under this popup, because the matches may have changed what these pages
    /// show.
    /// </summary>
    protected override void OnClosed()
    {
        Game.Home.Invalidate();
        Game.Frame?.RefreshPage();
    }

    /// <summary>Plays another round, always on the home pitch, even if the first one was on a custom pitch.</summary>
    void PlayAgain(int matches, string log)
    {
        if (!isPlaying && Game.CheckGlintcoinsForBlitz(matches, fee, log))
            Run(() => PlayRound(matches, pitch: null));
    }

    /// <summary>Plays a round, and waits until the players have rested for the next one.</summary>
    async Task PlayRound(int matches, CustomPitch? pitch)
    {
        isPlaying = true;
        nextMatches = ClubRules.BlitzesPerDay;
        View.ShowNextRound(nextMatches, fee);
        View.SetCanPlay(false);
        Game.Audio.PlayWithoutMusic(Sounds.ClapIn);
        var lastResult = await PlayMatches(matches, pitch);
        if (View.Score.IsEmpty)
        {
            Close();
            return;
        }
        View.EndRound();
        if (lastResult is { MatchesLeft: > 0 })
            nextMatches = Math.Min(nextMatches, lastResult.MatchesLeft);
        View.ShowNextRound(nextMatches, fee);
        isPlaying = false;
        // the note says how many minutes are left
        const int Minute = 60;
        for (int timeToRest = lastResult?.SecondsUntilRested ?? 0; timeToRest > 0; timeToRest -= Minute)
        {
            View.SetCanPlay(false, BlitzData.DescribeRest(timeToRest));
            await Countdown(Math.Min(timeToRest, Minute));
        }
        View.SetCanPlay(true);
    }

    /// <returns>The result of the last match, or null if none could be played.</returns>
    async Task<BlitzData?> PlayMatches(int matches, CustomPitch? pitch)
    {
        int earlierReputation = Game.Manager.ReputationPoints;
        BlitzData? lastResult = null;
        for (int i = 0; i < matches && !View.IsClosing; i++)
        {
            if (await Request(CreateMatchRequest(pitch)) is not { } result)
                break;
            // the results of the previous round stay visible until the first new one arrives
            if (lastResult == null)
                View.StartRound(matches);
            lastResult = result;
            fee = result.BlitzFee;
            ShowResult(result);
            View.Reputation = Game.Manager.ReputationPoints - earlierReputation;
            await RealSeconds(ResultInterval);
        }
        return lastResult;
    }

    ApiRequest<BlitzData> CreateMatchRequest(CustomPitch? pitch) =>
        ApiHelper.PlayBlitzMatches(
            Args.TeamId,
            isCustomPitchSelected: pitch == null ? 0 : 1,
            pitch?.Batting ?? 0,
            pitch?.Seam ?? 0,
            pitch?.Spin ?? 0,
            matchCount: 1
        );

    void ShowResult(BlitzData result)
    {
        foreach (var match in result.Matches)
            View.AddResult(match, Game.Manager.ClubId, () => View.Go(new ToMatchSummary(match.Id)));
        View.ShowAchievements(result.AchievementGains);
        foreach (var gain in result.LevelGains)
            View.AddLevels(gain.PlayerName, Math.Max(1, gain.MatchesCount));
    }
}
