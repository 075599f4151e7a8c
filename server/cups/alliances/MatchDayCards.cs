namespace Vantrel.Server;

/// <summary>Match days of the alliance cup as pages show them.</summary>
static class MatchDayCards
{
    /// <summary>Real seconds after which it is worth looking whether a day that is over has been decided.</summary>
    const int UntilDecided = 5;

    /// <param name="own">The alliance that stands first when it takes part.</param>
    public static MatchesData Create(CupTie tie, int own, World world)
    {
        var sides = world.MatchDays.SidesOf(tie).OrderByDescending(side => side.Entry.AllianceId == own).ToList();
        var cup = world.Cups[tie.CupId];
        bool isOn = world.MatchDays.IsOn(tie), isLevel = tie.HomeWins == tie.AwayWins && tie.Round < world.CupRounds.KindOf(cup).GroupRounds;
        // a day that is over waits for some seconds until all have played
        int left = isOn ? world.Clock.SecondsTo(world.MatchDays.EndOf(tie)) : 0;
        return new()
        {
            AllianceMatchDayId = tie.Id, ParticipantADetails = Side(0), ParticipantBDetails = Side(1),
            RoundName = Format.Capitalized(world.CupRounds.NameOf(cup, tie.Round)),
            TimerText = !isOn ? "Level" : left > 0 ? "Time left" : "Being decided", CanShowTimer = isOn, TimeLeft = isOn ? Math.Max(left, UntilDecided) : 0,
            WinnerAllianceId = isOn || isLevel ? 0 : world.CupEntries[tie.WinnerId].AllianceId,
        };

        ParticipantData Side(int number)
        {
            var (entry, clubs, points) = sides[number];
            var (used, extra) = world.MatchDays.UsedBy(sides[number], tie);
            return new()
            {
                AllianceId = entry.AllianceId, AllianceName = world.MatchDays.NameOf(entry.Id), TotalPoints = points,
                TotalAttacksGiven = clubs.Count, TotalAttacksUsed = used, ExtraAttacksGiven = MatchDays.Extra, ExtraAttacksUsed = extra,
            };
        }
    }
}
