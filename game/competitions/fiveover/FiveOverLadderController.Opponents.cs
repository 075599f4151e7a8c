namespace Vantrel.Game;

/// <summary>Offers opponents, and starts the match against the chosen one.</summary>
public sealed partial class FiveOverLadderController
{
    const string SavedOpponentsKey = "f5_team_ids_with_expire_timestamp";
    const int SecondsPerDay = 24 * 60 * 60;

    /// <summary>The number of the tutorial step that is logged when a new manager starts their first match.</summary>
    const int TutorialStep = 6;

    /// <summary>
    /// Returns the request for the ladder. The opponents stay the same for a day, however often the manager opens the
    /// page.
    /// </summary>
    ApiRequest<LadderPage> CreateLadderRequest()
    {
        var opponents = FindSavedOpponents() ?? new();
        return ApiHelper.GetLadderPage(opponents.Team1Id, opponents.Team2Id, opponents.Team3Id);
    }

    /// <summary>Returns the opponents that were saved less than a day ago. Null if there are none.</summary>
    SavedLadderOpponents? FindSavedOpponents()
    {
        var saved = Json.TryFromJson<SavedLadderOpponents>(Game.Preferences.GetString(SavedOpponentsKey));
        return saved != null && Game.Clock.UnixSeconds < saved.ExpiresAt ? saved : null;
    }

    /// <summary>Saves new opponents for a day.</summary>
    void SaveOpponents()
    {
        if (ladder.Opponents is not [var first, var second, var third, ..])
            return;
        // if they are saved already, their day isn't extended
        var saved = FindSavedOpponents();
        bool areSaved =
            saved != null && (saved.Team1Id, saved.Team2Id, saved.Team3Id) == (first.Id, second.Id, third.Id);
        if (areSaved)
            return;
        var opponents = new SavedLadderOpponents
        {
            Team1Id = first.Id,
            Team2Id = second.Id,
            Team3Id = third.Id,
            ExpiresAt = Game.Clock.UnixSeconds + SecondsPerDay,
        };
        Game.Preferences.SetString(SavedOpponentsKey, opponents.EncodeToJson());
    }

    async Task GetNewOpponents()
    {
        var page = await Request(ApiHelper.GetLadderPage(-1, -1, -1));
        if (page == null)
            return;
        ladder = page;
        SaveOpponents();
        ShowLadder();
    }

    async Task Play(Team opponent)
    {
        Game.Events.LogForNewManager("LF5_PLAY_CLICKED");
        if (Game.Matches.FindSavedMatch() != null)
            await Game.Matches.OfferToResume();
        else if (ladder.IsCoachCardLimitReached && await OfferToUseCards())
            Game.Go(new ToPersonalCoach());
        else
            await StartMatch(opponent);
    }

    /// <summary>Returns whether the manager wants to use coach cards first, because they can't win any more.</summary>
    Task<bool> OfferToUseCards()
    {
        const string InventoryFull =
            "Your personal coach inventory is full. Let's use personal coach cards in order to keep receiving rewards.";
        return Game.Dialogs.Confirm("Inventory limit reached!", InventoryFull, "Let's Go!", "Continue");
    }

    /// <summary>
    /// Starts the match. If the server refuses, the opponents are out of date, so the page is refreshed. If the server
    /// can't be reached, nothing changes.
    /// </summary>
    async Task StartMatch(Team opponent)
    {
        var match = await Request(ApiHelper.CreateLadderMatch(opponent.Id), refused: refusal =>
        {
            Game.Dialogs.ShowToast(refusal);
            Refresh();
        });
        // the manager may have left the page in the meantime
        if (match == null || !View.IsVisible)
            return;
        Game.Preferences.SetString(SavedOpponentsKey, "");
        Game.Go(
            new ToMatchScene(
                match.MatchId,
                ToMatchScene.ByOvers,
                IsChase: ladder.IsChaseNext,
                HasWheel: ladder.IsWheelNext
            )
        );
    }

    /// <summary>
    /// Points new managers to the button that starts a match, on each visit until they have played one.
    /// </summary>
    void PointAtOpponent()
    {
        if (View.MainOpponent?.PlayButton is not { } button)
            return;
        // a manager who comes from a match has played one, even if the home page's data doesn't say so yet
        bool isAfterMatch = Args.MatchId != ToFiveOverLadder.NoMatch;
        if (!isAfterMatch && Game.Home.Data is { HasPlayedLadder: 0 })
            Game.SeenHints.Remove(LadderLessons.PlayOnLadder.Key);
        bool isShown = Game.Assistant.ShowGesture(LadderLessons.PlayOnLadder, button, () =>
        {
            Game.Events.LogForNewManager("FTUE_FIND_OPPONENT_AROOW_CLICKED");
            Game.Events.LogTutorialStep(TutorialStep);
        });
        if (isShown)
            Game.Events.LogForNewManager("FTUE_FIND_OPPONENT_AROOW_SEEN");
    }
}
