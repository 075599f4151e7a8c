namespace Vantrel.Game;

/// <summary>What matches leave behind: results that the server hasn't got yet, and a match that was cut off.</summary>
public sealed partial class GameManager
{
    const int Tries = 3;

    /// <summary>Seconds after which a server that couldn't be reached is asked again.</summary>
    const int Retry = 10;

    /// <summary>-1 for a manager without an account.</summary>
    int manager_id => current_user_data?.user_id ?? -1;

    MatchResults match_results => field ??= new(preferences);

    /// <summary>Sends the results that the server hasn't got yet, until it has them all.</summary>
    internal async Task sendKeptResults()
    {
        while (match_results.Of(manager_id) is { Count: > 0 } results)
        {
            foreach (var result in results)
                if (await sendMatchResult(result) is { } summary && processServerResponse(summary))
                    showConfirmationDialog(
                        "Match result", $"The result against {result.opponent} is in: {summary.match.result_message}", "Summary", "Close",
                        () => gotoMatch(result.match_id, show_summary_page: true), null);
            await Screen!.Time.RealSeconds(Retry);
        }
    }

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

    /// <summary>The server's answer, be it a refusal; null when it has come to none, and the result waits for the next time.</summary>
    internal async Task<MatchSummeryData?> sendMatchResult(MatchResult result)
    {
        for (int left = Tries; left > 0; left--)
        {
            var answer = await Screen!.Result(Send(result.Address, result.Form));
            if (!answer.Ok) continue;
            if (Json.tryFromJSON<MatchSummeryData>(answer.Text) is not { status: "SUCCESS" or "ERROR" } summary) break;
            match_results.Remove(result);
            return summary;
        }
        return null;
    }

    /// <summary>Asks what is to become of a match that was cut off, as soon as the server has told whether it can go on.</summary>
    internal async Task offerKeptMatch()
    {
        while (findKeptMatch() is { } kept)
        {
            switch (SignedIn ? await askForStatus(ApiHelper.getSimulationRejoinMatchData(kept.MatchId)) : "SUCCESS")
            {
                case "SUCCESS":
                    string standing = kept.Standing == "" ? "" : $" at {kept.Standing}";
                    showConfirmationDialog(
                        "A match is waiting", $"Your match against {kept.Opponent} was cut off{standing}. Play on from there, or give it up and lose it?",
                        "Play on", "Give up", resumeMatch, () => giveUpMatch(kept), clicking_outside_callback: "");
                    return;
                case "MATCH_FORFEITED":
                    kept.Forget();
                    Tell("Match lost", $"Your match against {kept.Opponent} was left for too long, so it counts as a loss.", "Close");
                    return;
            }
            await Screen!.Time.RealSeconds(Retry);
        }
    }

    async Task<string?> askForStatus(Address address) =>
        await Screen!.Result(Send(address)) is { Ok: true } answer ? Json.tryFromJSON<_ResponseDataModel>(answer.Text)?.status : null;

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
