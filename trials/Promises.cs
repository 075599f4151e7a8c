namespace Vantrel.Trials;

/// <summary>Performs random actions, and checks that the manager receives and pays what the page announced.</summary>
sealed class Promises : Trial
{
    const int ActionsPerPage = 8;

    /// <summary>How long a reward takes to fly to the purse.</summary>
    const float RewardSeconds = 4;

    public override string Question => "Does every press pay out, and cost, what the page says?";

    public override void Run(TrialSession session)
    {
        var seat = session.StartGame();
        while (!session.IsOver)
            session.RunAndUndo(() =>
            {
                seat.Go(session.Pages[session.Dice.Next(session.Pages.Count)]);
                string price = "";
                for (int i = 0; i < ActionsPerPage; i++)
                    price = CheckAction(session, seat, price);
            });
    }

    /// <param name="previousPrice">The price on the previous button. If that button has opened a question, it is also
    /// the price of answering yes.</param>
    /// <returns>The price on this button.</returns>
    static string CheckAction(TrialSession session, Seat seat, string previousPrice)
    {
        var ledger = new Ledger(session);
        var before = ScreenReader.TextsOf(seat.Game).ToHashSet();
        var read = ScreenReader.NumbersIn(ScreenReader.JoinedTextsOf(seat.ActivePart)).ToHashSet();
        var action = seat.Input.Choose(session.Dice);
        var control = seat.Input.Find(action);
        string price = (control as Button)?.Cost?.Amount ?? (seat.Popup is QuestionPopup ? previousPrice : "");
        // buttons that repeat while they are held down aren't checked, because they charge later, for all presses at
        // once
        if (control is Pressable { RepeatInterval: not null } || !seat.Input.Perform(action))
            return price;
        session.Findings.Count("actions");
        var lines = ledger.NewLines;
        for (int known = -1; known < lines.Count && (price != "" || lines.Count > 0); lines = ledger.NewLines)
        {
            known = lines.Count;
            read.UnionWith(Said());
            // some messages disappear by themselves, so the text is also read halfway through
            seat.Advance(RewardSeconds / 2);
            read.UnionWith(Said());
            seat.Advance(RewardSeconds / 2);
        }
        // doesn't check payments while a kit is being opened, because its contents are paid out one by one, as the
        // cards are revealed
        if (lines.Count > 0 && seat.Popup is not KitOpeningView)
            CheckPayments(session, seat, lines, price, [price, .. read, .. Said(), .. NumbersInNews(session)]);
        return price;

        IEnumerable<string> Said() => ScreenReader.TextsOf(seat.Game).Except(before).SelectMany(ScreenReader.NumbersIn);
    }

    static void CheckPayments(
        TrialSession session,
        Seat seat,
        List<LedgerLine> lines,
        string price,
        HashSet<string> read
    )
    {
        session.Findings.Count("payments", lines.Count);
        // the page may show several payments as one sum. What was received and what was paid are added up separately,
        // because a fee may be refunded at the same time
        var sums = lines
            .GroupBy(line => (line.Coin, line.Amount < 0))
            .Select(all => new LedgerLine(
                all.Key.Coin,
                all.Sum(line => line.Amount),
                string.Join(", ", all.Select(line => line.Reason).Distinct())
            ))
            .ToList();
        foreach (
            var sum in sums.Where(sum =>
                !sum.IsAmongNumbers(read) && lines.Exists(line => line.Coin == sum.Coin && !line.IsAmongNumbers(read))
            )
        )
            Report("UNNAMED", $"{sum}");
        if (price != "" && !sums.Exists(sum => sum.IsAmongNumbers([price])))
            Report("PRICE", $"{price}, not {string.Join(", ", sums)}");
        string[] owned =
        [
            Purse.TextOf(Currency.Money, session.Club.Money),
            Purse.TextOf(Currency.Glintcoins, session.Manager.Glintcoins),
            Purse.TextOf(Currency.Reputation, session.Manager.Reputation),
        ];
        // leaves out purses behind a popup, because they are only updated when the popup has closed
        var seen = seat
            .Screen.DescendantsAndSelf()
            .OfType<Purse>()
            .Where(purse => purse.IsVisible && !purse.Ancestors().Any(part => part.Modal && part != seat.Popup));
        foreach (var purse in seen.Where(purse => !owned.Contains(purse.Text)))
            Report("PURSE", $"{purse.Text}, not {string.Join(", ", owned)}");

        void Report(string kind, string what) => session.Findings.Report(kind, what, seat.Steps);
    }

    /// <summary>Returns the numbers in new notices and popups, which the manager will read a little later.</summary>
    static IEnumerable<string> NumbersInNews(TrialSession session) =>
        session
            .Changes.Where(change => change.Entity.Split(' ')[0] is nameof(Notice) or nameof(QueuedPopup))
            .SelectMany(change => ScreenReader.NumbersIn(change.Now));
}
