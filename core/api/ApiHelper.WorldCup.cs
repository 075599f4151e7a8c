/*
 * Builds the addresses for the world cup: nominations and votes, groups, knockouts and the
 * regions' own pages. Most builders send their arguments unconditionally, but a few leave
 * parameters out for certain values, so that the bare path is requested instead. The key for a
 * region also depends on the path: it is id under /region, and region_id or world_cup_region_id
 * elsewhere.
 */
namespace Vantrel.Core;

public static partial class ApiHelper
{
    public static Address getWorldCupNominationData() => new("/cup/getWorldCupNominationData");
    public static Address submitVote() => new("/cup/submitVote");
    public static Address submitWorldCupBonusVote(int nomination_id) => new("/cup/submitWorldCupBonusVote", ("nomination_id", nomination_id));
    public static Address submitWorldCupVote(int nomination_id) => new("/cup/submitWorldCupVote", ("nomination_id", nomination_id));
    public static Address getWorldCupVoting() => new("/cup/voting");
    public static Address getRegionNominationsList(int region_id) => new("/cup/votingRegion", ("region_id", region_id));
    public static Address getWorldCupGroupsData() => new("/cup/worldCup");
    public static Address getWorldCupVoteResults() => new("/cup/worldCupElectionResults");
    /// <summary>
    /// Region and offset are sent together or not at all, and both must be above zero: 3 and 20
    /// give "world_cup_region_id=3&amp;offset=20", while 3 and 0 give the bare path.
    /// </summary>
    public static Address newWorldCupBonusVoteData(int region_id, int offset) =>
        new("/cup/worldCupGetBonusVoteData", region_id > 0 && offset > 0 ? [("world_cup_region_id", region_id), ("offset", offset)] : []);
    /// <summary>
    /// Follows the same both-or-neither rule as newWorldCupBonusVoteData, on the path for ordinary
    /// votes.
    /// </summary>
    public static Address newWorldCupVoteData(int region_id, int offset) =>
        new("/cup/worldCupGetVoteData", region_id > 0 && offset > 0 ? [("world_cup_region_id", region_id), ("offset", offset)] : []);
    public static Address getWorldCupMatchesList() => new("/cup/worldCupMatchesList");
    public static Address newWorldCupOverview() => new("/cup/worldCupOverview");

    /// <summary>
    /// Zero stands for no particular group and leaves the key out. The test is for inequality, so a
    /// negative number would be sent.
    /// </summary>
    public static Address newWorldCupGroupsData(int pre_world_cup_group_id) =>
        new("/preWorldCup/groupData", pre_world_cup_group_id != 0 ? [("pre_world_cup_group_id", pre_world_cup_group_id)] : []);
    public static Address getRegionalTeamsData() => new("/preWorldCup/preWorldCupTeamData");
    /// <summary>
    /// Sends region_id whatever its value, even 0; the overload without an argument is the one that
    /// omits the key.
    /// </summary>
    public static Address getRegionalTeamsData(int region_id) => new("/preWorldCup/preWorldCupTeamData", ("region_id", region_id));
    public static Address getRegionalKnockoutsData() => new("/preWorldCup/regionalKnockoutsData");

    /// <summary>
    /// The argument is sent as group_number, and 0 is sent too, unlike in newWorldCupGroupsData.
    /// </summary>
    public static Address newWorldCupKnockoutsGroupData(int world_cup_knockout_group_id) =>
        new("/worldCup/groupsData", ("group_number", world_cup_knockout_group_id));
    public static Address getKnockoutsTableData() => new("/worldCup/knockoutsData");

    /// <summary>
    /// The region is sent as id, as in the other /region builders that take one.
    /// </summary>
    public static Address actionApplyForAssistant(int region_id) => new("/region/applyForAssistant", ("id", region_id));
    public static Address actionApplyForPro(int region_id) => new("/region/applyForPro", ("id", region_id));
    public static Address getWorldCupRegionWinners() => new("/region/getWorldCupRegionWinners");
    public static Address getWorldCupRegionMatches(int region_id) => new("/region/matches", ("id", region_id));
    public static Address actionWorldCupPlayerList(int region_id) => new("/region/players", ("id", region_id));
    public static Address getRegionElectionResults(int region_id) => new("/region/regionElectionResults", ("id", region_id));
    public static Address getWorldCupRegionData(int region_id) => new("/region/view", ("id", region_id));
}
