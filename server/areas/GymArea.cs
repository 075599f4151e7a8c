/*
 * Shows a club's gym and takes orders for training sessions. Page gathers the squad, the free
 * slots, the prices and the times; Train checks an order as a whole and passes it to world.Gym.
 * Both ask IsOpen whether the manager's level suffices, but only Train refuses: the page still
 * opens and is marked as coming soon.
 */
namespace Vantrel.Server;

/// <summary>The gym page, and the sessions that managers give there.</summary>
sealed class GymArea : Area
{
    public GymArea(World world) : base(world)
    {
        On(ApiHelper.getGymPageData, Page);
        On(ApiHelper.useGymSlots, Train);
    }

    GymPageData Page(Manager manager)
    {
        var club = world.Clubs[manager.ClubId];
        return new()
        {
            players = world.SquadOf(club),
            gym_slots_data = new()
            {
                slots_balance = world.Gym.SlotsOf(club),
                total_slots = Gym.Slots,
                per_slot_money_cost = Gym.Price,
                per_slot_time_unit = world.Clock.SecondsTo(world.Now + Gym.TimeOfASlot),
                time_left_to_saturation = world.Clock.SecondsTo(club.GymFullAt),
            },
            fitness_increase_unit_value_list = [.. Gym.Gains],
            current_finance = club.Money,
            max_fitness_value_allowed = Ratings.MostCondition,
            show_coming_soon = !IsOpen(manager),
        };
    }

    _ResponseDataModel Train(Manager manager)
    {
        if (!IsOpen(manager)) throw new Refusal($"Unlocked at level {Gym.Level}!");
        var club = world.Clubs[manager.ClubId];
        // Each field of the group makes one pair: the number in its key is the player, the number
        // in its value his sessions.
        var wanted = call.Form.Group("player_gym_sessions")
            .Select(field => (PlayerId: Fields.NumberIn(field.Key), Sessions: Fields.NumberIn(field.Value))).ToList();
        // Checked for all entries before any training, so one player from elsewhere stops the
        // whole order. With three players wanted and one of them gone, none is trained.
        if (wanted.Exists(entry => !club.PlayerIds.Contains(entry.PlayerId))) throw new Refusal("One of them doesn't play for you any more.");
        world.Gym.Train(club, wanted.Select(entry => (world.Cricketers[entry.PlayerId], entry.Sessions)));
        return new();
    }

    static bool IsOpen(Manager manager) => Reputations.LevelOf(manager) >= Gym.Level;
}
