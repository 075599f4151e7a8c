namespace Vantrel.Game;

/// <summary>
/// Saves the line-up. First asks the manager whether to keep it for other matches too, and which saved line-up it then
/// replaces.
/// </summary>
public sealed partial class LineupController
{
    SaveLineupView? savePopup;

    /// <summary>
    /// The manager's answers in the save popup, remembered while they go back to change something. Null if not
    /// answered.
    /// </summary>
    (bool? Keeps, int? Kind) saveChoices;

    protected override void OnLineupLoaded() => saveChoices = default;

    async Task AskToSave()
    {
        var kinds = await LoadSavedLineups(Data.DefaultLineupTypes);
        var popup = Show(new SaveLineupView());
        savePopup = popup;
        popup.Photo.Shirt = Game.Shirt;
        UpdateSavePhoto();
        popup.CanKeep = !IsForAlliance && kinds.Length > 0;
        UpdateKeepSwitch();
        popup.KeepSwitch.Changed += isOn => saveChoices.Keeps = isOn;
        if (popup.CanKeep)
        {
            int allowedCount = Game.Manager.IsMember ? kinds.Length : 1;
            popup.ShowKinds(kinds, allowedCount, IsSpinner);
            WireKinds(popup.Kinds!);
        }
        popup.SaveButton.Pressed = () => Run(() => SaveAndClose(popup));
        if (isGuided)
            Game.Assistant.PointAt(popup.SaveButton, Direction.Left);
    }

    void WireKinds(TilePicker kinds)
    {
        kinds.SelectedIndex = saveChoices.Kind ?? ProposedKind;
        kinds.Changed += kind =>
        {
            if (!CheckKindAllowed(kind))
                kinds.SelectedIndex = UsualSide;
            saveChoices.Kind = kinds.SelectedIndex;
        };
    }

    async Task SaveAndClose(SaveLineupView popup)
    {
        bool isSaved = await Save(popup.KeepSwitch.IsOn, popup.Kinds?.SelectedIndex ?? UsualSide);
        // the popup stays open for another attempt, unless the line-up has become incomplete in the meantime
        if (!isSaved && Lineup.Problem == null)
            return;
        popup.ClosePopup();
        if (Lineup.FreePlaces > 0)
            View.Steps.Select(Eleven);
    }

    /// <summary>
    /// Sets the switch that keeps the line-up for other matches. If there is no match, or if it has started, the switch
    /// is locked in the "on" position, because the line-up can then only be used for other matches.
    /// </summary>
    void UpdateKeepSwitch()
    {
        if (savePopup is not { IsDestroyed: false })
            return;
        bool keeps = !HasMatch || (saveChoices.Keeps ?? ProposesKeeping);
        savePopup.ShowProposal(keeps, canChange: HasMatch);
    }

    /// <summary>Updates the photo in the save popup, because the side may change while it is open.</summary>
    void UpdateSavePhoto()
    {
        if (savePopup is { IsDestroyed: false })
            ShowSide(savePopup.Photo);
    }
}
