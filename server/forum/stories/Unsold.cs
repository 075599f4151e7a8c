namespace Vantrel.Server;

/// <summary>Stories about great players who were for sale but found no buyer.</summary>
sealed class Unsold(World world) : StoryFinder(world)
{
    const int OfNote = 10_000_000;

    public override int Topic => ForumTopics.Market;

    public override Remarks OwnRemarks { get; } =
        new(
            ["He's staying, and we're glad.", "Some things are best left as they are."],
            ["It must have been the price. I do hope it was the price.", "The market has spoken. It said nothing."],
            ["We know what we've got in him. Nobody else does.", "So he stays with us. Their loss."],
            ["Their mistake! He'll show them!", "He stays! He stays!"]
        );

    public override IEnumerable<Story> Find(DailyEvents today) =>
        from sale in today.Sales
        where
            sale.ToClubId == 0
            && sale.FromClubId != 0
            && sale.Worth >= OfNote
            && World.Cricketers.Find(sale.PlayerId)?.ClubId == sale.FromClubId
        let player = World.Cricketers[sale.PlayerId]
        select new Story(
            $"{sale.Id}",
            34 + Math.Min(12, sale.Worth / OfNote),
            ClubOf(sale.FromClubId),
            $"No takers at {Format.Money(sale.Amount)}",
            $"{player.Name} of {ClubOf(sale.FromClubId).Name} was for sale, but found no buyer. He's worth {Format.Money(sale.Worth)}."
        );
}
