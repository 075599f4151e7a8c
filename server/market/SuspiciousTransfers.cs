/*
 * Keeps a limited table of reports, each a snapshot of an auction at the moment a manager
 * complained. Report refuses duplicates through HasReported, stores the snapshot and writes a line
 * to the log. The operator's "transfers" command then turns the stored reports into text, looking
 * up names only at that point.
 */
namespace Vantrel.Server;

/// <summary>Collects the auctions that managers have reported as dishonest, for the server's operator.</summary>
sealed class SuspiciousTransfers(World world) : ICommandSource
{
    const int MaxReports = 500;

    public IEnumerable<OperatorCommand> Commands =>
        [new("transfers", "auctions that managers find suspicious", _ => ListReports())];

    public void Report(Manager manager, Auction auction)
    {
        // Must come before the new report is added, or it would find that one and refuse every
        // report.
        if (HasReported(manager, auction))
            throw new Refusal("You have already reported this transfer.");
        // Copies the leader and price, so that later bids don't change what was reported.
        world.AuctionReports.Add(
            new()
            {
                ManagerId = manager.Id,
                AuctionId = auction.Id,
                PlayerId = auction.PlayerId,
                SellerId = auction.SellerId,
                LeaderId = auction.LeaderId,
                Price = auction.Price,
                At = world.Clock.Unix,
            }
        );
        // One report is added per call, so removing one is enough: the 501st pushes out the first.
        // Its manager could then report that auction again.
        if (world.AuctionReports.Count > MaxReports)
            world.AuctionReports.Remove(world.AuctionReports.First());
        world.Options.Log($"{manager.Name} has reported a suspicious auction: type \"transfers\" to read more.");
    }

    public bool HasReported(Manager manager, Auction auction) =>
        world.AuctionReportsBy[manager.Id].Exists(report => report.AuctionId == auction.Id);

    string ListReports() =>
        world.AuctionReports.Count == 0
            ? "Nobody has reported an auction."
            : string.Join(Environment.NewLine, world.AuctionReports.Select(Describe));

    /// <summary>
    /// Players, clubs and managers may be gone by now, so each name has a substitute.
    /// </summary>
    string Describe(AuctionReport report)
    {
        string player = world.Cricketers.Find(report.PlayerId)?.Name ?? "Somebody who has retired";
        string reporter = world.Managers.Find(report.ManagerId)?.Name ?? "a manager who has left";
        string time = Quantity.Ago(world.Clock.Unix - report.At).ToLowerInvariant();
        return $"{player}, {NameOfClub(report.SellerId)} to {NameOfClub(report.LeaderId)} "
            + $"for {Format.Number(report.Price)}, {time}  (reported by {reporter})";
    }

    string NameOfClub(int id) => world.Clubs.Find(id)?.Name ?? "no club";
}

sealed class AuctionReport : Entity
{
    public int ManagerId,
        AuctionId,
        PlayerId,
        SellerId,
        LeaderId;
    public long Price;

    /// <summary>When the auction was reported, in real Unix time.</summary>
    public long At;
}

sealed partial class World
{
    public SuspiciousTransfers SuspiciousTransfers => field ??= Component<SuspiciousTransfers>();
    public Table<AuctionReport> AuctionReports => field ??= Table<AuctionReport>();
    /// <summary>
    /// Lets HasReported search one manager's reports instead of the whole table.
    /// </summary>
    public Index<int, AuctionReport> AuctionReportsBy => field ??= AuctionReports.IndexBy(report => report.ManagerId);
}
