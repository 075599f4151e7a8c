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

    void AskToSave() =>
        Run(async () =>
        {
            var kinds = await LoadSavedLineups(Data.DefaultLineupTypes);
            var popup = savePopup = Show(new SaveLineupView());
            popup.Photo.Shirt = Game.Shirt;
            UpdateSavePhoto();
            popup.CanKeep = !IsForAlliance && kinds.Length > 0;
            UpdateKeepSwitch();
            popup.KeepSwitch.Changed += on => saveChoices.Keeps = on;
            if (popup.CanKeep)
                popup.ShowKinds(kinds, open: Game.Manager.IsMember ? kinds.Length : 1, IsSpinner);
            if (popup.Kinds is { } choices)
            {
                choices.SelectedIndex = saveChoices.Kind ?? ProposedKind;
                choices.Changed += kind =>
                {
                    if (!CheckKindAllowed(kind))
                        choices.SelectedIndex = 0;
                    saveChoices.Kind = choices.SelectedIndex;
                };
            }
            popup.SaveButton.Pressed = () =>
                Run(async () =>
                {
                    if (!await Save(popup.KeepSwitch.IsOn, popup.Kinds?.SelectedIndex ?? 0) && Lineup.Problem == null)
                        return;
                    popup.ClosePopup();
                    if (Lineup.FreePlaces > 0)
                        View.Steps.Select(Eleven);
                });
            if (isGuided)
                Game.Assistant.PointAt(popup.SaveButton, Direction.Left);
        });

    /// <summary>
    /// Sets the switch that keeps the line-up for other matches. If there is no match, or if it has started, the switch
    /// is locked in the "on" position, because the line-up can then only be used for other matches.
    /// </summary>
    void UpdateKeepSwitch()
    {
        if (savePopup is { IsDestroyed: false })
            savePopup.ShowProposal(MatchId == -1 || (saveChoices.Keeps ?? ProposesKeeping), isFree: MatchId != -1);
    }

    /// <summary>Updates the photo in the save popup, because the side may change while it is open.</summary>
    void UpdateSavePhoto()
    {
        if (savePopup is { IsDestroyed: false })
            ShowSide(savePopup.Photo);
    }
}
