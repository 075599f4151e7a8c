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
        var textsBefore = ScreenReader.TextsOf(seat.Game).ToHashSet();
        var announcedNumbers = ScreenReader.NumbersIn(ScreenReader.JoinedTextsOf(seat.ActivePart)).ToHashSet();
        var action = seat.Input.Choose(session.Dice);
        var control = seat.Input.Find(action);
        string priceOfQuestion = seat.Popup is QuestionPopup ? previousPrice : "";
        string price = (control as Button)?.Cost?.Amount ?? priceOfQuestion;
        // buttons that repeat while they are held down aren't checked, because they charge later, for all presses at
        // once
        if (control is Pressable { RepeatInterval: not null } || !seat.Input.Perform(action))
            return price;
        session.Findings.Count("actions");
        if (price != "" || ledger.NewLines.Count > 0)
            WaitForPayments();
        var payments = ledger.NewLines;
        // doesn't check payments while a kit is being opened, because its contents are paid out one by one, as the
        // cards are revealed
        if (payments.Count > 0 && seat.Popup is not KitOpeningView)
        {
            announcedNumbers.UnionWith([price, .. ReadNewNumbers(), .. NumbersInNews(session)]);
            CheckPayments(session, seat, payments, price, announcedNumbers);
        }
        return price;

        // waits until there are no more new payments
        void WaitForPayments()
        {
            int paymentCount;
            do
            {
                paymentCount = ledger.NewLines.Count;
                announcedNumbers.UnionWith(ReadNewNumbers());
                // some messages disappear by themselves, so the text is also read halfway through
                seat.Advance(RewardSeconds / 2);
                announcedNumbers.UnionWith(ReadNewNumbers());
                seat.Advance(RewardSeconds / 2);
            } while (ledger.NewLines.Count > paymentCount);
        }

        IEnumerable<string> ReadNewNumbers() =>
            ScreenReader.TextsOf(seat.Game).Except(textsBefore).SelectMany(ScreenReader.NumbersIn);
    }

    /// <param name="announcedNumbers">All numbers that the manager could read before or after the payments.</param>
    static void CheckPayments(
        TrialSession session,
        Seat seat,
        List<LedgerLine> payments,
        string price,
        HashSet<string> announcedNumbers
    )
    {
        session.Findings.Count("payments", payments.Count);
        // the page may show several payments as one sum. What was received and what was paid are added up separately,
        // because a fee may be refunded at the same time
        var sums = payments
            .GroupBy(payment => (payment.Coin, IsExpense: payment.Amount < 0))
            .Select(group => new LedgerLine(
                group.Key.Coin,
                group.Sum(payment => payment.Amount),
                string.Join(", ", group.Select(payment => payment.Reason).Distinct())
            ))
            .ToList();
        foreach (var sum in sums)
        {
            bool areAllPaymentsAnnounced = payments.TrueForAll(payment =>
                payment.Coin != sum.Coin || payment.IsAmongNumbers(announcedNumbers)
            );
            if (!sum.IsAmongNumbers(announcedNumbers) && !areAllPaymentsAnnounced)
                Report("UNNAMED", $"{sum}");
        }
        if (price != "" && !sums.Exists(sum => sum.IsAmongNumbers([price])))
            Report("PRICE", $"{price}, not {string.Join(", ", sums)}");

        string[] expectedTexts =
        [
            Purse.FormatAmount(Currency.Money, session.Club.Money),
            Purse.FormatAmount(Currency.Glintcoins, session.Manager.Glintcoins),
            Purse.FormatAmount(Currency.Reputation, session.Manager.Reputation),
        ];
        // leaves out purses behind a popup, because they are only updated when the popup has closed
        var visiblePurses = seat
            .Screen.DescendantsAndSelf()
            .OfType<Purse>()
            .Where(purse => purse.IsVisible && !purse.Ancestors().Any(part => part.Modal && part != seat.Popup));
        foreach (var purse in visiblePurses)
            if (!expectedTexts.Contains(purse.Text))
                Report("PURSE", $"{purse.Text}, not {string.Join(", ", expectedTexts)}");

        void Report(string kind, string what) => session.Findings.Report(kind, what, seat.Steps);
    }

    /// <summary>Returns the numbers in new notices and popups, which the manager will read a little later.</summary>
    static IEnumerable<string> NumbersInNews(TrialSession session) =>
        session
            .Changes.Where(change => change.Entity.Split(' ')[0] is nameof(Notice) or nameof(QueuedPopup))
            .SelectMany(change => ScreenReader.NumbersIn(change.Now));
}
