/*
 * Runs the player table for five-over matches on an ElevenSheet. Prepare attaches the lasting
 * handlers, and ShowSelection redraws the sheet from the current selection and wires its rows
 * again. Saving goes through SaveIfComplete, which stops at the first sign of a Problem.
 */
namespace Vantrel.Game;

/// <summary>
/// Lets the manager select players for five-over matches, in the same table as in the classic line-up.
/// </summary>
[Classic]
public sealed class ClassicFiveOverLineupController() : FiveOverLineupControllerBase<ElevenSheet>(new(hasRoles: false))
{
    /// <summary>Returns the current squad in the order that the manager has chosen.</summary>
    Func<IEnumerable<Player>> getSortedSquad = () => [];

    protected override void Prepare()
    {
        // A function rather than a list, so that each redraw reads Squad afresh and a chosen sort
        // order outlasts changes to the squad.
        getSortedSquad = () => Squad;
        View.Strength.ShowClubs(Game.Manager.ClubLogoUrl, "");
        View.SortButton.Pressed = () => PlayerSort.OpenChoice(Game, View.SortBy);
        View.Squad.Sorted += (criterion, isDescending) =>
        {
            getSortedSquad = () => criterion.Order(Squad, isDescending);
            ShowSelection();
        };
        View.DoneButton.Pressed = SaveIfComplete;
    }

    void SaveIfComplete()
    {
        if (Problem is { } problem)
        {
            Game.Events.LogForNewManager("LINEUP_XI_SAVE_FAILED");
            Game.Dialogs.ShowToast(problem);
            return;
        }
        Run(Save);
    }

    protected override void ShowSelection()
    {
        View.Notes.Text = Notes;
        View.Notes.Active = Notes != "";
        View.ShowCount(Chosen.Count, RequiredCount);
        View.Squad.Show(getSortedSquad(), Chosen);
        foreach (var line in View.Squad.Lines)
        {
            line.Pressed = () => TogglePlayer(line.Player!);
            line.PictureButton.Pressed = () => Show(new PlayerPopup(line.Player!));
        }
        View.Strength.Show(CalculateStrength(), other: null);
        // The button is only dimmed, not disabled, so pressing it still tells the manager what is
        // missing.
        View.DoneButton.Alpha = Problem == null ? 1 : .5f;
    }
}
