namespace Vantrel.Trials;

/// <summary>Presses every button on all pages, and undoes each press before the next.</summary>
sealed class Refusals : Trial
{
    const int OfAKind = 3;

    public override string Question => "Is anything offered that is then refused, or does nothing?";

    public override void Play(Evening evening)
    {
        var pressed = new Dictionary<string, int>();
        var seat = evening.Sit();
        foreach (var page in evening.Pages)
        {
            if (evening.IsOver) return;
            evening.Forget(() => seat.Go(page));
            evening.Findings.Count("pages");
            foreach (var (control, deed) in seat.Hand.Offered)
            {
                if (control is not Pressable { Enabled: true, Locked: false, Pressed: not null } || evening.IsOver) continue;
                if ((pressed[deed.Kind] = pressed.GetValueOrDefault(deed.Kind) + 1) > OfAKind) continue;
                evening.Forget(() =>
                {
                    seat.Go(page);
                    Try(evening, seat, deed);
                });
            }
        }
    }

    static void Try(Evening evening, Seat seat, Deed deed)
    {
        var (game, findings) = (seat.Game, evening.Findings);
        var before = (game.Page, seat.Popup);
        seat.Refused.Clear();
        seat.Asked.Clear();
        seat.Screen.TakeTouched();
        if (!seat.Hand.Do(deed)) return;
        findings.Count("presses");
        foreach (string refusal in seat.Refused) findings.Tell("REFUSED", refusal, seat.Trail);
        bool isSame = seat.Asked.Count == 0 && before == (game.Page, seat.Popup) && seat.Screen.TakeTouched().Length == 0;
        if (isSame) findings.Tell("NOTHING", deed.Kind, seat.Trail);
    }
}
