namespace Vantrel.Server;

/// <summary>Stories about players who were bought for far less than they are worth.</summary>
sealed class Bargains(World world) : StoryFinder(world)
{
    const int OfNote = 2_000_000;

    const float Cheap = .6f;

    public override int Topic => ForumTopics.Market;

    public override Remarks OwnRemarks { get; } = new(
        ["Welcome aboard!", "A good player at a good price: that's a good day."],
        ["I looked for the catch. He holds those, too.", "Our treasurer smiled. He says it was the wind."],
        ["We saw it first.", "You have to look. Others didn't."],
        ["I read the price three times!", "Got him! For that! Who else is for sale?!"]);

    public override Remarks OtherRemarks { get; } = new(
        ["May he do well there.", "Be kind to him. He likes his tea early."],
        ["I can do sums. I did this one a day late.", "I've seen better deals. Most of them went the other way."],
        ["We can afford to be generous.", "We have better ones."],
        ["Too cheap! I know! I KNOW!", "Next time we get the bargain!"]);

    public override IEnumerable<Story> Find(DailyEvents today)
    {
        foreach (var sale in today.Sales.Where(sale => sale.ToClubId != 0 && sale.Worth >= OfNote && sale.Amount < Cheap * sale.Worth))
        {
            if (World.Cricketers.Find(sale.PlayerId) is not { } player) continue;
            var club = ClubOf(sale.ToClubId);
            int part = (int)(100 * sale.Amount / sale.Worth);
            yield return new(
                $"{sale.Id}", 90 - part, club, $"{player.Name} for {(part is >= 45 and <= 55 ? "half" : $"{part}%")} of what he's worth",
                $"He is {AgeOf(player)}, and worth {Format.Money(sale.Worth)}. {club.Name} paid {Format.Money(sale.Amount)}.",
                SellerOf(sale));
        }
    }
}
