namespace Vantrel.Server;

/// <summary>Stories about players who have cost more than any other lately.</summary>
sealed class TopFees(World world) : StoryFinder(world)
{
    const int OfNote = 3_000_000;

    public override int Topic => ForumTopics.Market;

    public override Remarks OwnRemarks { get; } = new(
        ["Welcome to him! The rest of us will run a little faster now.", "A lot of money, and gladly given."],
        ["The money is gone. The player is there. So far, so good.", "He cost what he cost. Ask me again in a season."],
        ["Good things have their price. We can pay it.", "We know what a player is worth."],
        ["I'd have paid more!", "Got him! Got him!"]);

    public override Remarks OtherRemarks { get; } = new(
        ["He goes with our best wishes.", "Look after him!"],
        ["Money doesn't drop catches.", "For that much, they could have had two of ours."],
        ["We can do without him.", "The squad is strong enough."],
        ["Now who is for sale that we can buy?!", "And now we go shopping!"]);

    public override IEnumerable<Story> Find(DailyEvents today)
    {
        var sale = today.Sales.Where(sale => sale.ToClubId != 0).MaxBy(sale => sale.Amount);
        if (sale == null || sale.Amount < OfNote || World.Cricketers.Find(sale.PlayerId) is not { } player) yield break;
        if (World.Sales.Any(other => other.ToClubId != 0 && other.Amount > sale.Amount)) yield break;
        var club = ClubOf(sale.ToClubId);
        yield return new(
            $"{sale.Id}", 56, club, $"{Format.Money(sale.Amount)} for {player.Name}",
            $"{club.Name} have bought him, {AgeOf(player)} years old. Nobody has paid as much lately.", SellerOf(sale));
    }
}
