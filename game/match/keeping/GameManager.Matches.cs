namespace Vantrel.Game;

/// <summary>What matches leave behind: results that the server hasn't got yet, and a match that was cut off.</summary>
public sealed partial class GameManager
{
    const int Tries = 3;

    /// <summary>-1 for a manager without an account.</summary>
    int manager_id => current_user_data?.user_id ?? -1;

    MatchResults match_results => field ??= new(preferences);

    /// <summary>Called when the manager comes to his pages.</summary>
    public void catchUpOnMatches() => Run(async () =>
    {
        foreach (var result in match_results.Of(manager_id))
            if (await sendMatchResult(result) is { status: "SUCCESS" } summary) showToast($"The result against {result.opponent} is in: {summary.match.result_message}");
        await offerKeptMatch();
    });

    internal KeptMatch keepMatch(Bundle arguments, MatchViewPage match_data) =>
        KeptMatch.Begin(preferences, manager_id, arguments, match_data, dice.Between(0, int.MaxValue));

    internal KeptMatch? findKeptMatch() => KeptMatch.Find(preferences, manager_id);

    /// <summary>Keeps the result of a finished match until the server has it.</summary>
    internal MatchResult keepMatchResult(MatchViewPage page)
    {
        var result = MatchResult.Of(page, manager_id, device.ResultCipher);
        match_results.Add(result);
        return result;
    }

    /// <summary>The server's answer, whatever it says; null when it can't be reached, and the result waits for the next time.</summary>
    internal async Task<MatchSummeryData?> sendMatchResult(MatchResult result)
    {
        for (int left = Tries; left > 0; left--)
        {
            var answer = await Screen!.Result(Send(result.Address, result.Form));
            if (!answer.Ok) continue;
            if (Json.tryFromJSON<MatchSummeryData>(answer.Text) is not { status: not (null or "SITE_UNDER_MAINTENANCE" or "NOT_LOGGED_IN") } summary) break;
            match_results.Remove(result);
            return summary;
        }
        return null;
    }

    async Task offerKeptMatch()
    {
        if (findKeptMatch() is not { } kept) return;
        if (SignedIn)
        {
            var answer = await Screen!.Result(Send(ApiHelper.getF5CaptainModeSimulationData(kept.MatchId)));
            if (!answer.Ok || Json.tryFromJSON<_ResponseDataModel>(answer.Text) is not { status: not null } data) return;
            if (data.status != "SUCCESS")
            {
                kept.Forget();
                Tell("Match lost", $"Your match against {kept.Opponent} was left for too long, so it counts as a loss.", "Close");
                return;
            }
        }
        string standing = kept.Standing == "" ? "" : $" at {kept.Standing}";
        showConfirmationDialog(
            "A match is waiting", $"Your match against {kept.Opponent} was cut off{standing}. Play on from there, or give it up and lose it?",
            "Play on", "Give up", resumeMatch, () => giveUpMatch(kept), clicking_outside_callback: "");
    }

    void resumeMatch()
    {
        if (findKeptMatch() is { } kept) loadMatchScene(kept.Arguments);
    }

    /// <summary>The match is lost. The server is told, and nobody waits for its answer.</summary>
    internal void giveUpMatch(KeptMatch kept)
    {
        kept.Forget();
        if (SignedIn) callURL(ApiHelper.forfeitCaptainModeF5Match(kept.MatchId));
    }
}
