namespace Vantrel.Server;

/// <summary>Somebody was bought for far less than he is worth.</summary>
sealed class Bargains(World world) : Reporter(world)
{
    const int OfNote = 2_000_000;

    const float Cheap = .6f;

    public override int Topic => ForumTopics.Market;

    public override Remarks Own { get; } = new(
        ["Welcome to him!", "A good player at a good price: that makes a good day."],
        ["The money is gone. The player is there. So far, so good.", "He cost what he cost. Ask me again in a season."],
        ["We know what a player is worth.", "One has to look. Others didn't."],
        ["I'd have paid more!", "Got him! Got him!"]);

    public override Remarks Others { get; } = new(
        ["He goes with our best wishes.", "Look after him!"],
        ["Money doesn't drop catches.", "I have seen better deals. Most of them were the other way round."],
        ["We can do without him.", "The squad is strong enough."],
        ["Now who is for sale that we can buy?!", "And now we go shopping!"]);

    public override IEnumerable<Story> Find(Edition today)
    {
        foreach (var sale in today.Sales.Where(sale => sale.ToClubId != 0 && sale.Worth >= OfNote && sale.Amount < Cheap * sale.Worth))
        {
            if (World.Cricketers.Find(sale.PlayerId) is not { } player) continue;
            var club = ClubOf(sale.ToClubId);
            int part = (int)(100 * sale.Amount / sale.Worth);
            yield return new(
                $"{sale.Id}", 90 - part, club, $"{player.Name} for {(part is >= 45 and <= 55 ? "half" : $"{part}%")} of what he is worth",
                $"He is {AgeOf(player)}, and worth {AppHelper.FormatMoney(sale.Worth)}. {club.Name} paid {AppHelper.FormatMoney(sale.Amount)}.",
                SellerOf(sale));
        }
    }
}
