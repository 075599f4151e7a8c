namespace Vantrel.Game;

/// <summary>The end of a match, and the ways out of it.</summary>
public sealed partial class MatchClient
{
    /// <summary>Whoever leaves now loses the match.</summary>
    public bool UnderWay { get; private set; }

    /// <summary>Where the manager came from, and goes back to.</summary>
    string navigate_to_page =>
        match.is_undergoing_world_tour ? "GOTO_WORLD_TOUR_PAGE"
        : match.is_f5_ladder_system_match ? "GOTO_F5_POOL_NEW_PAGE"
        : match.is_challenger_cup ? "GOTO_CHALLENGER_CUP_PAGE"
        : "DASHBOARD";

    void loadMainScene() => game.loadMainScene(navigate_to_page);

    void Leave()
    {
        if (!UnderWay)
        {
            loadMainScene();
            return;
        }
        var question = game.AskToLeave(
            "Confirm navigation", "You will forfeit the match if you leave while it is in progress.\nAre you sure you want to leave and lose the match?", () =>
            {
                game.giveUpMatch(kept);
                loadMainScene();
            });
        run(() => speed.HoldFor(question));
    }

    internal void Celebrate() => view.Confetti.Rain();

    /// <summary>
    /// The server answers the result with the summary. Without it, because there is no server or it can't be reached, the
    /// match tells its result itself.
    /// </summary>
    async Task End()
    {
        UnderWay = false;
        speed.resetTimeScale();
        var answer = game.SignedIn ? game.sendMatchResult(game.keepMatchResult(match_data)) : Task.FromResult<MatchSummeryData?>(null);
        kept.Forget();
        if (match.winner_team_id == match.home_team_id) view.Confetti.Rain();
        await ui_controller.resultAnimation(match);
        if (!answer.IsCompleted) view.Commentary.Say("Your result is on its way to the server …", match.events[^1]);
        var summary = await answer;
        if (summary != null && !processServerResponse(summary, null))
        {
            if (game.match == this) loadMainScene();
            return;
        }
        if (summary is { show_offline_summary: false })
        {
            ui_controller.matchSummary(summary, match_data);
            return;
        }
        if (game.SignedIn && summary == null) game.showToast("The server can't be reached. Your result is safe here, and will be sent as soon as it can.");
        await Ask(match.events[^1]);
        loadMainScene();
    }
}
