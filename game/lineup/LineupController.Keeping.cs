namespace Vantrel.Game;

/// <summary>Saving, once the manager has said as what kind of line-up it is kept.</summary>
public sealed partial class LineupController
{
    SaveLineupView? saving;

    /// <summary>Whether and as what he wants to keep it, while he goes back to change something; null: he hasn't said so.</summary>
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

    /// <summary>Without a match, or when it has begun while he is asked, the line-up can only be kept.</summary>
    void ProposeKeeping()
    {
        if (saving is { Destroyed: false }) saving.Propose(MatchId == -1 || (wish.Keeps ?? KeepsIt), isFree: MatchId != -1);
    }

    /// <summary>The side may change while he is asked.</summary>
    void ShowSaving()
    {
        if (saving is { Destroyed: false }) ShowSide(saving.Photo);
    }
}
