namespace Vantrel.Game;

/// <summary>Saves the line-up, after asking whether to keep it for other matches too, and as which kind.</summary>
public sealed partial class LineupController
{
    SaveLineupView? saving;

    /// <summary>The manager's answers in the save popup, remembered while they go back to change something. Null if not answered.</summary>
    (bool? Keeps, int? Kind) wish;

    protected override void ShowKind() => wish = default;

    void AskToSave() => Run(async () =>
    {
        var kinds = await LoadKept(Data.DefaultMatchOrderTypes);
        var popup = saving = Show(new SaveLineupView());
        popup.Photo.Shirt = Game.Shirt;
        ShowSaving();
        popup.CanKeep = !IsForAlliance && kinds.Length > 0;
        ProposeKeeping();
        popup.KeepIt.Changed += on => wish.Keeps = on;
        if (popup.CanKeep) popup.ShowKinds(kinds, open: Game.Manager.IsMember ? kinds.Length : 1, Spins);
        if (popup.Kinds is { } choices)
        {
            choices.Chosen = wish.Kind ?? OwnKind;
            choices.Changed += kind =>
            {
                if (!AdmitsKind(kind)) choices.Chosen = 0;
                wish.Kind = choices.Chosen;
            };
        }
        popup.Save.Pressed = () => Run(async () =>
        {
            if (!await Save(popup.KeepIt.On, popup.Kinds?.Chosen ?? 0) && Lineup.Problem == null) return;
            popup.Leave();
            if (Lineup.FreePlaces > 0) View.Steps.Choose(Eleven);
        });
        if (isLed) Game.Assistant.PointAt(popup.Save, Direction.Left);
    });

    /// <summary>
    /// Sets the switch that keeps the line-up for other matches. If there is no match, or if it has begun meanwhile, nothing else can be done
    /// with the line-up.
    /// </summary>
    void ProposeKeeping()
    {
        if (saving is { Destroyed: false }) saving.Propose(MatchId == -1 || (wish.Keeps ?? KeepsIt), isFree: MatchId != -1);
    }

    /// <summary>Updates the photo in the save popup, because the side may change while it is open.</summary>
    void ShowSaving()
    {
        if (saving is { Destroyed: false }) ShowSide(saving.Photo);
    }
}
