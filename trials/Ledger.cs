namespace Vantrel.Trials;

/// <summary>Lists what the manager has received and paid since the ledger was created.</summary>
sealed class Ledger
{
    readonly TrialSession session;
    readonly HashSet<LedgerLine> before;

    public Ledger(TrialSession session)
    {
        this.session = session;
        before = [.. All];
    }

    public List<LedgerLine> NewLines => [.. All.Where(line => !before.Contains(line))];

    IEnumerable<LedgerLine> All
    {
        get
        {
            var world = session.World;
            lock (world.Gate)
                return
                [
                    .. world
                        .PaymentsOf[(session.Club.Id, PaymentCurrency.Money)]
                        .Select(line => new LedgerLine(Currency.Money, line.Amount, line.Description, line.Id)),
                    .. world
                        .PaymentsOf[(session.Club.Id, PaymentCurrency.Glintcoins)]
                        .Select(line => new LedgerLine(Currency.Glintcoins, line.Amount, line.Description, line.Id)),
                    .. world
                        .ReputationLogOf[session.Manager.Id]
                        .Select(line => new LedgerLine(Currency.Reputation, line.Points, line.Reason, line.Id)),
                ];
        }
    }
}

/// <param name="Amount">Negative if the manager has paid it.</param>
sealed record LedgerLine(Currency Coin, long Amount, string Reason, int Id = 0)
{
    /// <summary>Whether the amount is among the given figures, in one of the formats that pages and news use.</summary>
    public bool IsAmongNumbers(ICollection<string> figures)
    {
        long size = Math.Abs(Amount);
        return figures.Contains($"{size}")
            || figures.Contains(Format.Number(size))
            || Coin == Currency.Money && figures.Contains(Format.Money(size));
    }

    public override string ToString() => $"{Reason}: {Amount} {Coin}";
}
