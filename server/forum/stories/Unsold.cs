namespace Vantrel.Server;

/// <summary>Stories about great players who were for sale, and for whom nobody bid.</summary>
sealed class Unsold(World world) : StoryFinder(world)
{
    const int OfNote = 10_000_000;

    public override int Topic => ForumTopics.Market;

    public override Remarks OwnRemarks { get; } = new(
        ["So he stays, and we're glad.", "Some things are better left as they are."],
        ["It must have been the price. I prefer to think so.", "The market has spoken, by saying nothing."],
        ["We know what we have in him. Others don't.", "So he plays on for us. Their loss."],
        ["Their mistake! He'll show them!", "He stays! He stays!"]);

    public override IEnumerable<Story> Find(DailyEvents today) =>
        from sale in today.Sales
        where sale.ToClubId == 0 && sale.FromClubId != 0 && sale.Worth >= OfNote && World.Cricketers.Find(sale.PlayerId)?.ClubId == sale.FromClubId
        let player = World.Cricketers[sale.PlayerId]
        select new Story(
            $"{sale.Id}", 34 + Math.Min(12, sale.Worth / OfNote), ClubOf(sale.FromClubId), $"Nobody paid {Format.Money(sale.Amount)}",
            $"{player.Name} of {ClubOf(sale.FromClubId).Name} was for sale and found no buyer. He is worth {Format.Money(sale.Worth)}.");
}
