namespace Vantrel.Game;

/// <summary>
/// From the form to the dashboard. A founded club is on disk before the server is asked to take it in, and goes there
/// again when the page opens the next time: the server knows it if it has come before.
/// </summary>
public sealed partial class SignupPageController
{
    /// <summary>The manager has founded the club that the form shows.</summary>
    bool Founded => game.user_offline_data != null && !draft.Changed;

    void createTeam()
    {
        log("CLICKED_CREATE_TEAM");
        game.firebaseTracker("ftue", "create_team_clicked");
        if (Founded)
        {
            run(initializeUser);
            return;
        }
        string user_name = Clean(view.UserName), team_name = Clean(view.TeamName);
        bool has_entered_name = user_name != "" && user_name != draft.fake_user_name;
        if (!has_entered_name)
        {
            user_name = draft.fake_user_name;
            if (team_name == "") team_name = draft.fake_team_name;
        }
        view.UserName.Error = AppHelper.validateUserName(user_name);
        view.TeamName.Error = AppHelper.validateTeamName(team_name);
        if (view.UserName.Error != "") goBackTo(view.UserName);
        else if (view.TeamName.Error != "") goBackTo(view.TeamName);
        else run(() => createSignup(user_name, team_name, has_entered_name));
    }

    void goBackTo(Field wrong)
    {
        log("CREATE_TEAM_ERROR: " + wrong.Error.ToUpperInvariant());
        Page.Screen!.Focus.Set(wrong);
    }

    static string Clean(Field field) => AppHelper.removeInvalidChars(field.Text).Trim();

    async Task createSignup(string user_name, string team_name, bool has_entered_name)
    {
        var details = draft.details;
        draft.forget();
        // a token that is left from another club would hide this one at the next start
        game.signOut();
        var club = game.offline.initialiseUserOfflineData(
            user_name, team_name, details.region, details.country_id, details.logo_number, details.selected_jersey_number, details.region_name);
        game.current_user_data = club.current_user_data;
        if (game.preferences.getInt("team_creation_time") == 0) game.preferences.setInt("team_creation_time", game.clock.getUnixTimestamp());
        log("TEAM_CREATED");
        game.firebaseTracker("ftue", "team_created");
        if (has_entered_name) await showNewContractAnimation(user_name);
        await initializeUser();
    }

    /// <summary>The manager signs for his club.</summary>
    async Task showNewContractAnimation(string user_name)
    {
        (view.NextButton.Active, view.SignText.Active) = (false, true);
        for (int i = 1; i <= user_name.Length; i++)
        {
            view.SignText.Text = user_name[..i];
            await seconds(1.0 / user_name.Length);
        }
    }

    /// <summary>Hands the club over to the server, which makes an account of it.</summary>
    async Task initializeUser()
    {
        var club = game.user_offline_data!;
        var answer = await request<CompleteTutorialResponse>(
            ApiHelper.initializeWithoutLeagueJoinUserAndMarkTutorialCompleted(),
            [
                .. game.getCommomLoginSignupData(),
                new("encrypted_user_offline_data", club.encodeToJSON()),
                new("should_use_tutorial_n", club.should_use_tutorial_n ? "1" : "0"),
                new("interrupt_match_a_b", $"{game.preferences.getInt("a_b_for_interrupt_match")}"),
            ],
            "Building Your Team", refused: beRefused);
        (view.NextButton.Active, view.SignText.Active) = (true, false);
        if (answer == null) return;

        game.preferences.setInt("is_old_user", 1);
        // the first steps end with a league, and the club has joined one
        game.preferences.setInt("ftue_completed", 1);
        game.preferences.setInt("ftue_step_number", 1);
        game.rememberManager(answer.auth_token);
        game.gotoLandingPage();
    }

    /// <summary>There is no such club then: the manager goes on with his draft.</summary>
    void beRefused(_ResponseDataModel answer)
    {
        game.offline.clearUserOfflineDataFromPlayerPrefs();
        draft.keep();
        switch (answer.status)
        {
            case "USER_NAME_REFUSED": Tell(view.UserName); break;
            case "TEAM_NAME_REFUSED": Tell(view.TeamName); break;
            default: game.showToast(answer.getErrorMessage()); break;
        }

        void Tell(Field field)
        {
            field.Error = answer.getErrorMessage();
            goBackTo(field);
        }
    }
}
