namespace Vantrel.Server;

/// <summary>Converts match days of the alliance cup to the records that pages show.</summary>
static class MatchDayCards
{
    /// <summary>
    /// The real seconds that a match day's page shows as the time left while the result is being decided. After that,
    /// the page refreshes.
    /// </summary>
    const int UntilDecided = 5;

    /// <param name="firstAllianceId">The ID of the alliance that is listed first, if it takes part.</param>
    public static AllianceMatchDay Create(CupTie tie, int firstAllianceId, World world)
    {
        var sides = world
            .AllianceMatchDays.SidesOf(tie)
            .OrderByDescending(side => side.Entry.AllianceId == firstAllianceId)
            .ToList();
        var cup = world.Cups[tie.CupId];
        var card = new AllianceMatchDay
        {
            Id = tie.Id,
            AllianceADetails = CreateSide(sides[0], tie, world),
            AllianceBDetails = CreateSide(sides[1], tie, world),
            RoundName = Format.Capitalized(world.CupRounds.NameOf(cup, tie.Round)),
        };
        if (world.AllianceMatchDays.IsInProgress(tie))
            AddTimer(card, timeLeft: world.Clock.SecondsTo(world.AllianceMatchDays.EndOf(tie)));
        else
        {
            bool isTied = tie.HomeWins == tie.AwayWins && world.CupRounds.KindOf(cup).IsGroupRound(tie.Round);
            card.WinnerAllianceId = isTied ? 0 : world.CupEntries[tie.WinnerId].AllianceId;
            card.TimerText = "Level"; // only shown if nobody has won
        }
        return card;
    }

    /// <param name="timeLeft">The real seconds until the time of the match day is up. After that, it takes a few more
    /// seconds until all computer managers have played.</param>
    static void AddTimer(AllianceMatchDay card, int timeLeft)
    {
        card.TimerText = timeLeft > 0 ? "Time left" : "Being decided";
        card.HasTimer = true;
        card.TimeLeft = Math.Max(timeLeft, UntilDecided);
    }

    static MatchDayAlliance CreateSide(MatchDaySide side, CupTie tie, World world)
    {
        var (used, usedExtra) = world.AllianceMatchDays.ChallengesUsedBy(side, tie);
        return new()
        {
            AllianceId = side.Entry.AllianceId,
            AllianceName = world.AllianceMatchDays.NameOf(side.Entry.Id),
            TotalPoints = side.Points,
            ChallengeCount = side.ClubIds.Count,
            UsedChallengeCount = used,
            ExtraChallengeCount = AllianceMatchDays.ExtraChallenges,
            UsedExtraChallengeCount = usedExtra,
        };
    }
}
