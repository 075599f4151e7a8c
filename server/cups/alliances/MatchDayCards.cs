namespace Vantrel.Server;

/// <summary>Converts match days of the alliance cup to the records that pages show.</summary>
static class MatchDayCards
{
    /// <summary>
    /// The real seconds that a match day's page shows as the time left while the result is being decided. After that,
    /// the page refreshes.
    /// </summary>
    const int UntilDecided = 5;

    /// <param name="own">The ID of the alliance that is listed first, if it takes part.</param>
    public static AllianceMatchDay Create(CupTie tie, int own, World world)
    {
        var sides = world
            .AllianceMatchDays.SidesOf(tie)
            .OrderByDescending(side => side.Entry.AllianceId == own)
            .ToList();
        var cup = world.Cups[tie.CupId];
        bool isInProgress = world.AllianceMatchDays.IsInProgress(tie);
        bool isLevel = tie.HomeWins == tie.AwayWins && tie.Round < world.CupRounds.KindOf(cup).GroupRounds;
        // once the time of a match day is up, it takes a few more seconds until all computer managers have played
        int left = isInProgress ? world.Clock.SecondsTo(world.AllianceMatchDays.EndOf(tie)) : 0;
        return new()
        {
            Id = tie.Id,
            AllianceADetails = Side(0),
            AllianceBDetails = Side(1),
            RoundName = Format.Capitalized(world.CupRounds.NameOf(cup, tie.Round)),
            TimerText =
                !isInProgress ? "Level"
                : left > 0 ? "Time left"
                : "Being decided",
            HasTimer = isInProgress,
            TimeLeft = isInProgress ? Math.Max(left, UntilDecided) : 0,
            WinnerAllianceId = isInProgress || isLevel ? 0 : world.CupEntries[tie.WinnerId].AllianceId,
        };

        MatchDayAlliance Side(int number)
        {
            var (entry, clubs, points) = sides[number];
            var (used, extra) = world.AllianceMatchDays.ChallengesUsedBy(sides[number], tie);
            return new()
            {
                AllianceId = entry.AllianceId,
                AllianceName = world.AllianceMatchDays.NameOf(entry.Id),
                TotalPoints = points,
                ChallengeCount = clubs.Count,
                UsedChallengeCount = used,
                ExtraChallengeCount = AllianceMatchDays.ExtraChallenges,
                UsedExtraChallengeCount = extra,
            };
        }
    }
}
