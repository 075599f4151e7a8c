namespace Vantrel.Trials;

/// <summary>Performs random actions, and compares what they have brought and cost with what the page had said.</summary>
sealed class Promises : Trial
{
    const int DeedsOnAPage = 8;

    /// <summary>The seconds in which a reward flies to the purse.</summary>
    const float Flight = 4;

    public override string Question => "Does each press bring, and cost, what the page had said?";

    public override void Play(Evening evening)
    {
        var seat = evening.Sit();
        while (!evening.IsOver)
            evening.Forget(() =>
            {
                seat.Go(evening.Pages[evening.Dice.Next(evening.Pages.Count)]);
                string price = "";
                for (int i = 0; i < DeedsOnAPage; i++) price = Try(evening, seat, price);
            });
    }

    /// <param name="asked">The price on the last button, because a question may follow it.</param>
    /// <returns>The price on this button.</returns>
    static string Try(Evening evening, Seat seat, string asked)
    {
        var (ledger, before, read) = (new Ledger(evening), Face.TextsOf(seat.Game).ToHashSet(), Face.FiguresIn(Face.WordsOf(seat.Top)).ToHashSet());
        var deed = seat.Hand.Choose(evening.Dice);
        var control = seat.Hand.Find(deed);
        string price = (control as Button)?.Cost?.Amount ?? (seat.Popup is Question ? asked : "");
        // a button that is held down charges for everything at once, and only later
        if (control is Pressable { Repeats: not null } || !seat.Hand.Do(deed)) return price;
        evening.Findings.Count("deeds");
        var lines = ledger.New;
        for (int known = -1; known < lines.Count && (price != "" || lines.Count > 0); lines = ledger.New)
        {
            known = lines.Count;
            read.UnionWith(Said());
            // praise disappears automatically, so texts are also read before the end
            seat.Live(Flight / 2);
            read.UnionWith(Said());
            seat.Live(Flight / 2);
        }
        // the contents of a kit are only paid when their cards are shown one by one
        if (lines.Count > 0 && seat.Popup is not KitOpeningView) Judge(evening, seat, lines, price, [price, .. read, .. Said(), .. News(evening)]);
        return price;

        IEnumerable<string> Said() => Face.TextsOf(seat.Game).Except(before).SelectMany(Face.FiguresIn);
    }

    static void Judge(Evening evening, Seat seat, List<LedgerLine> lines, string price, HashSet<string> read)
    {
        evening.Findings.Count("payments", lines.Count);
        // payments that come together may be shown as one sum, and another fee may be refunded with them
        var sums = lines.GroupBy(line => (line.Coin, line.Amount < 0))
            .Select(all => new LedgerLine(all.Key.Coin, all.Sum(line => line.Amount), string.Join(", ", all.Select(line => line.Reason).Distinct()))).ToList();
        foreach (var sum in sums.Where(sum => !sum.IsIn(read) && lines.Exists(line => line.Coin == sum.Coin && !line.IsIn(read)))) Tell("UNNAMED", $"{sum}");
        if (price != "" && !sums.Exists(sum => sum.IsIn([price]))) Tell("PRICE", $"{price}, not {string.Join(", ", sums)}");
        string[] owned =
        [
            Purse.TextOf(Currency.Money, evening.Club.Money), Purse.TextOf(Currency.Glintcoins, evening.Manager.Glintcoins),
            Purse.TextOf(Currency.Reputation, evening.Manager.Reputation),
        ];
        // a purse below another popup is only updated when that popup has closed
        var seen = seat.Screen.All().OfType<Purse>().Where(purse => purse.Shown && !purse.Ancestors().Any(part => part.Modal && part != seat.Popup));
        foreach (var purse in seen.Where(purse => !owned.Contains(purse.Text)))
            Tell("PURSE", $"{purse.Text}, not {string.Join(", ", owned)}");

        void Tell(string kind, string what) => evening.Findings.Tell(kind, what, seat.Trail);
    }

    /// <summary>Returns the figures in notices and popups that the manager will read a little later.</summary>
    static IEnumerable<string> News(Evening evening) => evening.Changes.Where(change => change.Entity.Split(' ')[0] is nameof(Notice) or nameof(QueuedPopup))
        .SelectMany(change => Face.FiguresIn(change.Now));
}
