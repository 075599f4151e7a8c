namespace Vantrel.Server;

/// <summary>What a club takes along when it moves to another server: <see cref="Newcomers"/> read it there.</summary>
static class ClubPapers
{
    public static UserOfflineData Write(Manager manager, World world)
    {
        var (club, played) = (world.Clubs[manager.ClubId], manager.FiveOvers);
        var papers = new UserOfflineData
        {
            UserDetails = new()
            {
                TeamName = club.Name, UserName = manager.Name, CountryId = club.CountryId, Region = club.RegionId, RegionName = club.Region,
                LogoNumber = club.Logo["logo_".Length..], SelectedJerseyNumber = $"{club.JerseyType}", ManagerLevel = Reputations.LevelOf(manager),
            },
            CurrentUserData = Summaries.Create(manager, world),
            FiveOvers = new()
            {
                Matches = played.Matches, Wins = played.Wins, WinsToday = world.Deeds.Today(manager).Of(Deeds.LadderWin), Chases = played.Chases,
                RatingChange = club.Rating - Ladder.StartRating, PlayerIds = played.PlayerIds,
            },
            PaidSteps = manager.PaidSteps,
            CoachCards = world.CoachCards.Of(manager).ConvertAll(card => card.Show()),
            Achievements = world.Achievements.Of(manager).ConvertAll(state => new OfflineAchievement { Id = state.Id, Level = state.Level, Value = state.Value }),
            ScoutShirts = manager.Scouting.Common.Shirts,
            KitPoints = manager.Goals.Points, MatchGoal = manager.Goals.Number, MatchGoalDone = manager.Goals.Done,
            PlayersList = club.PlayerIds.ConvertAll(id => Write(world.Cricketers[id], club, world.Now)),
        };
        papers.SetBattingAndBowlingStrength();
        return papers;
    }

    static Player Write(Cricketer player, Club club, long now)
    {
        var card = PlayerCards.Create(player, club, now);
        card.PlayerSubSkills = PlayerCards.StepsOf(player, isMember: true);
        return card;
    }
}
