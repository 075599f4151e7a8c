/*
 * Gives each player of the starting squad an id, country, region, name and shirt, partly by his
 * place in the list and partly by dice, and selects the first five.
 */
namespace Vantrel.Core;

/// <summary>Makes the starting squad a club's own.</summary>
public static class PlayerGenerator
{
    const int selected = 5;

    /// <summary>One player of this category comes from anywhere, the others from the club's country.</summary>
    const int foreigner = 3;

    public static List<Player> createPlayers(UserOfflineData offline_data, Dice dice)
    {
        var details = offline_data.user_details;
        var countries = Countries.Create();
        for (int i = 0; i < offline_data.players_list.Count; i++)
        {
            var player = offline_data.players_list[i];
            player.country_id = player.category_number == foreigner ? dice.Between(1, countries.Count) : details.country_id;
            // An id that isn't in the table gets a country with the single region 101, so that the
            // pick below still has something to choose from.
            var country = countries.Find(country => country.id == player.country_id) ?? new() { regions = [new() { id = 101 }] };
            var region = dice.Pick(country.regions);

            (player.id, player.team_id, player.is_selected) = (i + 1, -1, i < selected);
            (player.country, player.region_id, player.region) = (country.name, region.id, region.name);
            player.name = PlayerNames.getRandomPlayerName(region.id, dice);
            player.jersey_type = int.Parse(details.selected_jersey_number);
            player.batting_vs_seam_stars = player.batting_vs_spin_stars = player.batting_stars;
        }
        // The club's own list, whose players were changed in place, not a new one.
        return offline_data.players_list;
    }
}
