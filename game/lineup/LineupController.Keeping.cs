namespace Vantrel.Game;

/// <summary>Saving, once the manager has said as what kind of line-up it is kept.</summary>
public sealed partial class LineupController
{
    SaveLineupView? saving;

    void AskToSave() => Run(async () =>
    {
        var kinds = await LoadKept(Data.DefaultMatchOrderTypes);
        var popup = saving = Show(new SaveLineupView());
        popup.Photo.Shirt = Game.Shirt;
        ShowSaving();
        popup.CanKeep = !IsForAlliance && kinds.Length > 0;
        ProposeKeeping();
        if (popup.CanKeep) popup.ShowKinds(kinds, open: Game.Manager.IsMember ? kinds.Length : 1, Spins);
        if (popup.Kinds is { } choices)
        {
            choices.Chosen = OwnKind;
            choices.Changed += kind =>
            {
                if (!AdmitsKind(kind)) choices.Chosen = 0;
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

    /// <summary>Without a match, or when it has begun while he is asked, the line-up can only be kept.</summary>
    void ProposeKeeping()
    {
        if (saving is { Destroyed: false }) saving.Propose(KeepsIt, isFree: MatchId != -1);
    }

    /// <summary>The side may change while he is asked.</summary>
    void ShowSaving()
    {
        if (saving is { Destroyed: false }) ShowSide(saving.Photo);
    }
}
