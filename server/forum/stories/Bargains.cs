/*
 * Checks each of the day's sales on its own and yields a story if a club paid clearly less than
 * the player is worth. The lower the price, the more the story is worth, so StoryPublisher prefers
 * the most striking bargain.
 */
namespace Vantrel.Server;

/// <summary>Stories about players who were bought for far less than they are worth.</summary>
sealed class Bargains(World world) : StoryFinder(world)
{
    /// <summary>What a player must be worth, in club money.</summary>
    const int MinPlayerWorth = 2_000_000;

    /// <summary>The share of a player's worth below which he is a bargain.</summary>
    const float CheapShare = .7f;

    /// <summary>What a story would be worth about a player who cost nothing.</summary>
    const int MaxWorth = 100;

    public override int Topic => ForumTopics.Market;

    public override Remarks OwnRemarks { get; } =
        new(
            ["Welcome aboard!", "A good player at a good price: that's a good day."],
            ["I looked for the catch. He holds those, too.", "Our treasurer smiled. He says it was the wind."],
            ["We spotted him first.", "It pays to look. Nobody else did."],
            ["I had to check the price three times!", "Got him for a song! Who else is for sale?!"]
        );

    /// <summary>
    /// Spoken by the seller, either as an answer or in the post itself if a human manager runs the
    /// buying club.
    /// </summary>
    public override Remarks OtherRemarks { get; } =
        new(
            ["I hope he does well there.", "Look after him. He likes his tea strong."],
            [
                "I can do sums. I just did this one a day late.",
                "I've made worse deals. I can't think of one, but I must have.",
            ],
            ["We can afford to be generous.", "We've got better ones."],
            ["Too cheap! I know! I KNOW!", "Next time the bargain's ours!"]
        );

    public override IEnumerable<Story> Find(DailyEvents today)
    {
        foreach (var sale in today.Sales)
        {
            // A sale with buyer ID 0 has no club to write about. For a player worth 2,000,000, a
            // price of 1,300,000 qualifies, but 1,500,000 doesn't. The minimum worth also keeps
            // the division below from dividing by zero.
            bool isBargain =
                sale.ToClubId != 0 && sale.Worth >= MinPlayerWorth && sale.Amount < CheapShare * sale.Worth;
            // The player may no longer be found, and without him there is no name or age to tell.
            if (!isBargain || World.Cricketers.Find(sale.PlayerId) is not { } player)
                continue;
            var club = ClubOf(sale.ToClubId);
            // Fractions are cut off, so 62.9% counts as 62 and gives a worth of 38, just enough
            // for StoryPublisher.MinWorth without any bonus.
            int percentage = (int)(100 * sale.Amount / sale.Worth);
            // Only the title is rounded: at 52% it says "half", while the worth is still 100 - 52
            // = 48.
            bool isAboutHalf = percentage is >= 45 and <= 55;
            string share = isAboutHalf ? "half" : $"{percentage}%";
            yield return new()
            {
                Key = $"{sale.Id}",
                Worth = MaxWorth - percentage,
                Title = $"{player.Name} for {share} of what he's worth",
                Text =
                    $"He's {AgeOf(player)}, and worth {Format.Money(sale.Worth)}. {club.Name} paid {Format.Money(sale.Amount)}.",
                MainClub = club,
                OtherClubs = SellerOf(sale),
            };
        }
    }
}
