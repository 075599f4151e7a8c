/*
 * Checks the addresses that ApiHelper builds: the server, the path, the escaped query and the
 * order of the parameters. Some tests compare whole addresses, which Url writes with one fixed set
 * of settings; others look at an address's Parameters before they are written out. Two sweeps find
 * the operations by reflection and call them through Call, which takes its arguments from Sample.
 * A new operation is therefore covered without a test of its own, as long as Sample knows its
 * argument types.
 */
using System.Reflection;

namespace Vantrel.Core.Tests;

public class ApiHelperTests
{
    /// <summary>
    /// Without a token the address has no auth_token, which the texts in Samples rely on. The space
    /// in the device ID is there to be escaped as %20.
    /// </summary>
    static string Url(Address address, string? token = null) => ApiHelper.getUrl(address, new()
    {
        GameServer = "https://game", AnalyticsServer = "https://log", GeolocationService = "https://geo/json",
        DeviceType = "UNITY_Linux", DeviceId = "d 1", UserId = 9, AuthToken = token,
    });

    /// <summary>
    /// These two parameters stand before the operation's own, and after auth_token where there is
    /// one.
    /// </summary>
    const string Common = "device_type=UNITY_Linux&app_version=7283";

    /// <summary>
    /// Covers what can go wrong in writing a value: é becomes its two UTF-8 bytes, %C3%A9, while ~
    /// and - stay as they are; 1L &lt;&lt; 40 is beyond an int; an empty text still sends its key.
    /// One list repeats the key with [], the other counts [0], [1]. Region 0 leaves out both the
    /// region and the offset 5, yet group -1 is sent.
    /// </summary>
    public static TheoryData<Address, string> Samples => new()
    {
        { ApiHelper.loginUrl(), $"/session/login?{Common}" },
        { ApiHelper.newSignup(), $"/session/updateUserDetails?{Common}&device_id=d%201" },
        { ApiHelper.playerProfileUrl(-1, true), $"/player/show?{Common}&id=-1&coming_from_auction=1" },
        { ApiHelper.getSearchResults("é", "a b&c=~-!"), $"/site/search?{Common}&type=%C3%A9&term=a%20b%26c%3D~-%21" },
        { ApiHelper.scheduleLocalPn("t", 1L << 40, ""), $"/localPn/schedule?{Common}&type=t&delayMs=1099511627776&notification_ref=" },
        { ApiHelper.sendPccUpgradeData(3, [5, 7]),
            $"/personalCoach/applyPersonalCoachCardsIrrespectiveOfSkillType?{Common}&player_id=3&user_card_ids%5B%5D=5&user_card_ids%5B%5D=7" },
        { ApiHelper.createFantasyLeagueUserTeam(1, [8, 9]),
            $"/fantasyLeagueSquad/addPlayers?{Common}&match_day_id=1&fantasy_league_player_ids%5B0%5D=8&fantasy_league_player_ids%5B1%5D=9" },
        { ApiHelper.newWorldCupVoteData(0, 5), $"/cup/worldCupGetVoteData?{Common}" },
        { ApiHelper.newWorldCupVoteData(2, 1), $"/cup/worldCupGetVoteData?{Common}&world_cup_region_id=2&offset=1" },
        { ApiHelper.newWorldCupGroupsData(-1), $"/preWorldCup/groupData?{Common}&pre_world_cup_group_id=-1" },
    };

    [Theory, MemberData(nameof(Samples))]
    public void Addresses_are_written_as_the_server_reads_them(Address address, string expected) =>
        Assert.Equal("https://game/apiThree" + expected, Url(address));

    [Fact]
    public void The_token_goes_to_the_game_server_only_and_to_no_log()
    {
        // The token's + must arrive as %2B, since a bare + in a query is commonly read as a space.
        Assert.StartsWith("https://game/apiThree/match/view?auth_token=t%2B&device_type=", Url(ApiHelper.matchView(5), "t+"));
        Assert.Equal($"https://log/log?{Common}&event_type=TAP&device_id=d%201&user_id=9", Url(ApiHelper.logEventOnServer("TAP"), "t"));
        Assert.Equal("https://geo/json", Url(ApiHelper.callGeoPluginApi(), "t"));
        // The text form of an address is its path alone; even the argument 5 is left out.
        Assert.Equal("/match/view", ApiHelper.matchView(5).ToString());
    }

    [Fact]
    public void A_filtered_auction_list_is_sorted_by_its_own_key_first()
    {
        // sort_skill is set in the filters as well as by the call, so the key is sent twice, and
        // the test pins the order: the call's "ends_at", then the filter's "age".
        var filters = new FavoriteTransferCriteria { sort_skill = "age", age_days_min = 12 };
        var sent = ApiHelper.auctionCenter(filters, 0, 1, "", "ends_at", 0).Parameters;

        Assert.Equal(["ends_at", "age"], sent.Where(parameter => parameter.Key == "sort_skill").Select(parameter => parameter.Value));
        Assert.Contains(("filters[age_days_min]", 12), sent);
        // With null for the filters, five parameters remain, as many as there are other arguments.
        Assert.Equal(5, ApiHelper.auctionCenter(null, 0, 1, "", "ends_at", 0).Parameters.Count);
        Assert.True(filters.InUse);
        Assert.False(new FavoriteTransferCriteria().InUse);
    }

    [Fact]
    public void Every_argument_of_every_operation_is_sent_once_and_in_its_place()
    {
        foreach (var operation in Operations)
        {
            var address = Call(operation);
            var keys = address.Parameters.Select(parameter => parameter.Key).ToList();
            Assert.True(keys.Distinct().Count() == keys.Count, $"{operation.Name} sends a parameter twice");

            // An argument's position can be compared with its parameter's only if the arguments
            // are simple values. Lists and dictionaries have TypeCode.Object, and an operation
            // that takes one is excused from the check of places.
            bool plain = operation.GetParameters().All(argument => Type.GetTypeCode(argument.ParameterType) != TypeCode.Object);
            foreach (var argument in operation.GetParameters())
            {
                // Calls the operation again with one argument changed and keeps the parameters of
                // the first call that the second lacks. If the argument at position 1 goes from
                // 101 to 102, one parameter should differ; none means that the argument is
                // dropped, two that it is sent twice.
                var changes = address.Parameters.Except(Call(operation, argument).Parameters).ToList();
                Assert.True(changes.Count == 1, $"{operation.Name} sends {argument.Name} in {changes.Count} parameters");
                Assert.True(!plain || address.Parameters[argument.Position] == changes[0],
                    $"{operation.Name} sends {argument.Name} out of place");
            }
        }
    }

    [Fact]
    public void No_two_paths_differ_by_their_letter_case_alone()
    {
        // The first Distinct minds letter case and the second does not, so "/a/Show" beside
        // "/a/show" would count as two paths and then as one.
        var paths = Operations.Select(operation => Call(operation).Path).Distinct().ToList();
        Assert.Equal(paths.Count, paths.Distinct(StringComparer.OrdinalIgnoreCase).Count());
    }

    // the auction list has a test of its own: its filters repeat a parameter
    static IEnumerable<MethodInfo> Operations => typeof(ApiHelper).GetMethods()
        .Where(method => method.ReturnType == typeof(Address) && method.Name != nameof(ApiHelper.auctionCenter));

    /// <summary>
    /// The null target fits static methods. The changed argument is found by reference, so it must
    /// be one of the ParameterInfo objects that GetParameters returns for this same operation.
    /// </summary>
    static Address Call(MethodInfo operation, ParameterInfo? changed = null) => (Address)operation.Invoke(null,
        [.. operation.GetParameters().Select(argument => Sample(argument, argument == changed ? 2 : 1))])!;

    /// <summary>
    /// Builds a value that tells its argument's position: position 2 gives 201, or 202 when
    /// changed, so swapped numbers or texts show up. A bool can merely turn from true to false. An
    /// unknown type throws, which fails the sweeps until a sample for it is added here.
    /// </summary>
    static object Sample(ParameterInfo argument, int variant)
    {
        int value = 100 * argument.Position + variant;
        var type = argument.ParameterType;
        return type == typeof(int) ? value
            : type == typeof(long) ? (long)value
            : type == typeof(bool) ? variant == 1
            : type == typeof(string) ? $"{value}"
            : type == typeof(List<int>) ? new List<int> { value }
            : type == typeof(Dictionary<string, string>) ? new Dictionary<string, string> { [argument.Name!] = $"{value}" }
            : throw new NotSupportedException($"{type}");
    }
}
