namespace Vantrel.Server;

/// <summary>Stories about players who have cost more than any other lately.</summary>
sealed class TopFees(World world) : StoryFinder(world)
{
    const int OfNote = 3_000_000;

    public override int Topic => ForumTopics.Market;

    public override Remarks OwnRemarks { get; } = new(
        ["Welcome aboard! The rest of us will run a little faster now.", "A lot of money, gladly paid."],
        ["The money's gone. The player's here. So far, so good.", "He cost what he cost. Ask me again next season."],
        ["Quality has its price. We can pay it.", "We know what a player is worth."],
        ["I'd have paid more!", "Got him! Got him!"]);

    public override Remarks OtherRemarks { get; } = new(
        ["He goes with our best wishes.", "Look after him!"],
        ["Money doesn't drop catches.", "For that, they could have had two of ours."],
        ["We can do without him.", "The squad is strong enough."],
        ["So who can we buy now?!", "And now we go shopping!"]);

    public override IEnumerable<Story> Find(DailyEvents today)
    {
        var sale = today.Sales.Where(sale => sale.ToClubId != 0).MaxBy(sale => sale.Amount);
        if (sale == null || sale.Amount < OfNote || World.Cricketers.Find(sale.PlayerId) is not { } player) yield break;
        if (World.Sales.Any(other => other.ToClubId != 0 && other.Amount > sale.Amount)) yield break;
        var club = ClubOf(sale.ToClubId);
        yield return new(
            $"{sale.Id}", 56, club, $"{Format.Money(sale.Amount)} for {player.Name}",
            $"{club.Name} have bought him, aged {AgeOf(player)}. Nobody has paid as much recently.", SellerOf(sale));
    }
}
