/*
 * Keeps an offer of three opponents for a day and takes the manager from one of them into a match.
 * The offer is JSON in the preferences with its time of expiry: the page's address is built from
 * it, and a loaded page replaces it when the teams differ. Pressing Play leads through play and
 * createF5LadderSystemMatch to loadMatchScene. These steps share ladder_page_data with the rest of
 * the controller, which has to be loaded before an opponent can be chosen.
 */
namespace Vantrel.Game;

/// <summary>The offered opponents, and the way from one of them into the match.</summary>
public sealed partial class F5LadderController
{
    const string TeamIds = "f5_team_ids_with_expire_timestamp", PointerSeen = "f5_ladder_intro_vessi", LadderReached = "ftue_reached_f5_ladder";
    const int ADay = 24 * 60 * 60;
    const int FtueStep = 6;

    /// <summary>For a day the same opponents are offered, however often the manager comes by.</summary>
    Address getApiRequestUrlForF5LadderOpponentTeams()
    {
        var teams = StandingOffer() ?? new();
        return ApiHelper.getF5LadderOpponentTeams(teams.team1_id, teams.team2_id, teams.team3_id);
    }

    /// <summary>
    /// Null when no offer can be read or its time is up; the second of expiry itself already counts
    /// as over.
    /// </summary>
    F5OpponentTeamsData? StandingOffer() =>
        Json.tryFromJSON<F5OpponentTeamsData>(game.preferences.getString(TeamIds)) is { } teams && game.clock.getUnixTimestamp() < teams.expire_timestamp ? teams : null;

    void checkIfNewOpponentsFetchedAndEncodeToJsonAndStoreInPlayerPrefs()
    {
        // With fewer than three teams nothing is stored and an earlier offer stays; teams after
        // the third are ignored.
        if (ladder_page_data.opponent_teams_data is not [var first, var second, var third, ..]) return;
        // The same three teams in the same order keep their old expiry. Storing them again would
        // move it a day ahead at each visit, and the offer would not run out for a manager who
        // comes daily.
        if (StandingOffer() is { } offer && (offer.team1_id, offer.team2_id, offer.team3_id) == (first.id, second.id, third.id)) return;
        var teams = new F5OpponentTeamsData { team1_id = first.id, team2_id = second.id, team3_id = third.id, expire_timestamp = game.clock.getUnixTimestamp() + ADay };
        game.preferences.setString(TeamIds, teams.encodeToJSON());
    }

    async Task getNewOpponents()
    {
        // Sends -1 for each team in place of the stored ids. A failure leaves the present
        // opponents on the page, unlike getF5LadderDataAndRender, which puts a message there.
        var page = await request<F5LadderPageData>(ApiHelper.getF5LadderOpponentTeams(-1, -1, -1));
        if (page == null) return;
        ladder_page_data = page;
        checkIfNewOpponentsFetchedAndEncodeToJsonAndStoreInPlayerPrefs();
        renderF5LadderData();
    }

    void play(Team opponent)
    {
        game.logEventOnServerNewUser("LF5_PLAY_CLICKED");
        // The warning doesn't bar the match: one choice leads to the coach page, the other creates
        // the match just as without a warning.
        if (ladder_page_data.show_warning_for_pcc)
            game.showConfirmationDialog(
                "Inventory limit reached!", "Your Personal Coach inventory is full. Let's use Personal Coach cards in order to keep receiving rewards.",
                "Let's Go!", "Continue", () => game.gotoPersonalCoachPage(), () => run(() => createF5LadderSystemMatch(opponent)));
        else run(() => createF5LadderSystemMatch(opponent));
    }

    /// <summary>
    /// The teams meet on the screen while the server prepares their match. If it can't be reached, all is as it was; if it
    /// refuses, the offer is out of date, and the page gets the present one.
    /// </summary>
    async Task createF5LadderSystemMatch(Team opponent)
    {
        var meeting = game.popup_canvas.Add(new VersusPopup(ladder_page_data.user_team, opponent));
        // A null answer alone doesn't tell a refusal from a server out of reach, so the refusal is
        // noted here and acted on once the popup is leaving.
        bool isOutdated = false;
        try
        {
            // Started before the request, so that both run side by side: if the meeting took 3
            // seconds and the answer came after 2, one more would be waited; a slower answer adds
            // no wait.
            var met = seconds(VersusPopup.Meeting);
            var match = await request<ChallengeRequestData>(ApiHelper.createF5LadderMatch(opponent.id), refused: answer =>
            {
                game.showToast(answer.getErrorMessage());
                isOutdated = true;
            });
            if (match == null) return;
            await met;
            game.preferences.setString(TeamIds, "");
            loadMatchScene(match.match_id);
        }
        finally
        {
            // Stands in the finally block so that the popup leaves on each way out: match found,
            // null answer or exception.
            meeting.Leave();
            if (isOutdated) run(() => getF5LadderDataAndRender(getApiRequestUrlForF5LadderOpponentTeams()));
        }
    }

    void loadMatchScene(int id) => game.loadMatchScene(new()
    {
        int_vals = { ["id"] = id },
        string_vals = { ["match_simulation_type"] = "LocalCaptMode" },
        bool_vals =
        {
            ["from_f5_pool_page"] = true,
            ["has_roulette_match"] = ladder_page_data.has_roulette_match,
            ["has_interrupt_match"] = ladder_page_data.has_interrupt_match,
            ["is_ftue"] = is_from_ftue,
        },
    });

    /// <summary>Shows a new manager what to press: once, or each time while he is led through his first steps.</summary>
    void addFindOpponentHandPointer()
    {
        // Without a lit card there is nothing to point at, and PointerSeen stays as it is, so the
        // pointer can still come at a later visit.
        if (view.MainOpponent?.Play is not { } button) return;
        if (is_from_ftue)
        {
            game.logEventOnServerNewUser("FTUE_FIND_OPPONENT_AROOW_SEEN");
            // The guided step doesn't ask for this mark but sets it, so the plain pointer below
            // won't come afterwards.
            game.preferences.setInt(PointerSeen, 1);
            tutorial.show(new InPageTutorialStep("", button)
            {
                navigate_by_clicking_element_on_page = true,
                after_vessi_callback = () =>
                {
                    game.logEventOnServerNewUser("FTUE_FIND_OPPONENT_AROOW_CLICKED");
                    // The step counts as reached when the manager has followed it, not when it is
                    // shown.
                    game.preferences.setInt(LadderReached, 1);
                    game.markFtueStep(FtueStep);
                },
            });
        }
        else if (game.preferences.getInt(PointerSeen) == 0)
        {
            game.preferences.setInt(PointerSeen, 1);
            game.addHandPointer(button, Direction.Up);
        }
    }
}
