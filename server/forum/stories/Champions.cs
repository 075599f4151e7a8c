namespace Vantrel.Server;

/// <summary>Stories about the champions of the top league, and how many titles they have won.</summary>
sealed class Champions(World world) : StoryFinder(world)
{
    const int FirstSeasonWithPast = 4;

    public override int Topic => ForumTopics.Leagues;

    public override Remarks OwnRemarks { get; } =
        new(
            ["Thank you to everybody who gave us a game.", "It takes ten clubs to make one champion."],
            ["We'll be insufferable until the first round.", "The only way is down from here. I can't wait."],
            ["The table has finally caught up with us.", "Who else?"],
            ["Right, on to the next one!", "Champions! Say it out loud!"]
        );

    public override Remarks OtherRemarks { get; } =
        new(
            ["Congratulations! You've earned it.", "There's no shame in coming second to them."],
            [
                "Somebody has to come second. We're getting rather good at it.",
                "Second's a fine place. Nobody asks you for a speech.",
            ],
            ["Let's talk again in a season.", "There were a few points in it, no more."],
            ["Next season it's ours!", "We were so close! Look at the table!"]
        );

    public override IEnumerable<Story> Find(DailyEvents today)
    {
        if (!today.IsFirstOfSeason)
            yield break;
        var top = today.SeasonResults.Where(one => one.Last.Division == 1).ToList();
        if (top.Find(one => one.Last.Place == 1) is not ({ } club, { } last, { } all))
            yield break;
        int titles = all.Count(season => season is { Division: 1, Place: 1 });
        int inARow = all.AsEnumerable().Reverse().TakeWhile(season => season is { Division: 1, Place: 1 }).Count();
        string how =
            inARow > 1 ? $"For the {Ordinal.Of(inARow)} time in a row."
            : titles > 1 ? $"It's their {Ordinal.Of(titles)} title."
            : today.Season > FirstSeasonWithPast ? "For the first time ever."
            : "";
        yield return new(
            $"{today.Season}",
            80,
            club,
            inARow > 1 ? $"{club.Name} again" : $"{club.Name} are champions",
            $"First in the Vantrel Premier, with {last.HomeWon + last.AwayWon} wins. {how}".TrimEnd(),
            [.. top.Where(one => one.Last.Place == 2).Select(one => one.Club)]
        );
    }
}
