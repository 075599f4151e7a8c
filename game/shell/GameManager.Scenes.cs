namespace Vantrel.Game;

/// <summary>What fills the screen at a time: the pages in their frame, or a match.</summary>
public sealed partial class GameManager
{
    const string FirstSteps = "ftue_step_number";

    /// <summary>The driver of the match that fills the screen, or none.</summary>
    public MatchClient? match => active_panel_instance as MatchClient;

    /// <summary>Leaves the pages and all that is open above them for a match.</summary>
    public void loadMatchScene(Bundle bundle)
    {
        foreach (var popup in popup_canvas.Children.OfType<View>().ToArray()) popup.Destroy();
        loadPanelInParentPanel("MatchScene", bundle);
    }

    /// <summary>Comes back from a match to the pages.</summary>
    /// <param name="navigate_page">Which page to open; the ladder if it is none of those that have a name.</param>
    public void loadMainScene(string navigate_page)
    {
        Screen!.Time.Scale = 1;
        // the first matches are part of a new manager's way into the game
        if (!SignedIn)
        {
            gotoSignupPage();
            return;
        }
        if (preferences.getInt(FirstSteps) == 1)
        {
            preferences.setInt(FirstSteps, 2);
            gotoDashboard(is_from_ftue: true);
            return;
        }
        switch (navigate_page)
        {
            case "DASHBOARD": gotoDashboard(); break;
            case "GOTO_QUEST": gotoDashboard(show_quest: true); break;
            case "GOTO_PCC": gotoPersonalCoachPage(); break;
            case "GAME_MANUAL": gotoGameManualCategory(id: 5); break;
            case "GOTO_WORLD_TOUR_PAGE": gotoWorldTourPage(); break;
            case "GOTO_CHALLENGER_CUP_PAGE": goToChallengerCup(); break;
            default: gotoF5PoolNewPage(); break;
        }
    }
}
