namespace Vantrel.Server;

/// <summary>The stars of a club's best eleven added up.</summary>
readonly record struct Strength(float Batting, float Bowling)
{
    public static Strength Of(Club club, World world)
    {
        var players = club.PlayerIds.ConvertAll(id => world.Cricketers[id]);
        return new(Best(players.Select(Ratings.Batting)), Best(players.Select(Ratings.Bowling)));

        static float Best(IEnumerable<float> stars) => stars.OrderDescending().Take(11).Sum();
    }
}
