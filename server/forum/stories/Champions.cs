namespace Vantrel.Server;

/// <summary>Stories about the champions of the highest league, and how often they were first before.</summary>
sealed class Champions(World world) : StoryFinder(world)
{
    const int FirstSeasonWithPast = 4;

    public override int Topic => ForumTopics.Leagues;

    public override Remarks OwnRemarks { get; } = new(
        ["Thank you to everybody who played us.", "It takes ten clubs to make one champion."],
        ["We'll be insufferable until the first round.", "The only way from here is down. I can't wait."],
        ["The table has finally caught up with us.", "Who else?"],
        ["And now the next one!", "Champions! Read it aloud!"]);

    public override Remarks OtherRemarks { get; } = new(
        ["Congratulations! Nobody was better.", "Second to them is no shame."],
        ["Somebody has to be second. We did it rather well.", "A fine place. Nobody expects anything of you there."],
        ["We'll talk again in a season.", "A few points. No more than that."],
        ["Next season it's ours!", "We were so close! Look at the table!"]);

    public override IEnumerable<Story> Find(DailyEvents today)
    {
        if (!today.IsFirstOfSeason) yield break;
        var top = today.SeasonResults.Where(one => one.Last.Division == 1).ToList();
        if (top.Find(one => one.Last.Place == 1) is not ({ } club, { } last, { } all)) yield break;
        int titles = all.Count(season => season is { Division: 1, Place: 1 });
        int inARow = all.AsEnumerable().Reverse().TakeWhile(season => season is { Division: 1, Place: 1 }).Count();
        string how = inARow > 1 ? $"For the {Ordinal.Of(inARow)} time in a row."
            : titles > 1 ? $"It is their {Ordinal.Of(titles)} title."
            : today.Season > FirstSeasonWithPast ? "For the first time ever." : "";
        yield return new(
            $"{today.Season}", 80, club, inARow > 1 ? $"{club.Name} again" : $"{club.Name} are champions",
            $"First in the Vantrel Premier, with {last.HomeWon + last.AwayWon} wins. {how}".TrimEnd(),
            [.. top.Where(one => one.Last.Place == 2).Select(one => one.Club)]);
    }
}
