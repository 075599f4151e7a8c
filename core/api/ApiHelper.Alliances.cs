/*
 * Describes the server operations around alliances: membership, player donations, the series
 * between alliances and their world cup. A method only puts its arguments beside a path in a new
 * Address; it sends nothing, checks nothing and keeps no state, so the caller passes the result
 * on. The C# parameter names are free to change, but the quoted keys and the paths are what the
 * server reads. Several methods share one path under different names, and a change to such an
 * operation has to reach both.
 */
namespace Vantrel.Core;

public static partial class ApiHelper
{
    /// <summary>
    /// Accepting, rejecting and giving a new player name the request by "request_id", while joining
    /// and viewing an alliance use plain "id"; the two kinds of number are both int, so the
    /// compiler can't tell them apart.
    /// </summary>
    public static Address allianceRequestAccept(int id) => new("/alliance/accept", ("request_id", id));
    public static Address allianceAllStarMatches(int id) => new("/alliance/allStarMatches", ("id", id));
    public static Address sendAllianceCreateRequest() => new("/alliance/create");
    /// <summary>
    /// Answers a donation request within the alliance. It is not donatePlayer below, which belongs
    /// to a series and goes to another controller with other keys.
    /// </summary>
    public static Address donateLoanPlayer(int request_id, int player_id) =>
        new("/alliance/donatePlayer", ("request_id", request_id), ("player_id", player_id));
    public static Address allianceSettingsPage() => new("/alliance/founderActions");
    public static Address actionNewPlayerDonation(int id) => new("/alliance/newPlayerDonation", ("request_id", id));
    /// <summary>
    /// The last argument is sent as "offset", so it says where the next batch of results begins:
    /// with 20 alliances already listed, passing 20 asks for those after them.
    /// </summary>
    public static Address allianceSearch(int members_count, int members_type, string name, int alliance_count) =>
        new("/alliance/newSearch",
            ("members_count", members_count), ("members_type", members_type), ("name", name), ("offset", alliance_count));
    public static Address playerDonationRequest() => new("/alliance/playerDonationRequest");
    public static Address allianceRequestReject(int id) => new("/alliance/reject", ("request_id", id));
    /// <summary>
    /// Takes the number of the membership, "alliance_user_id", and not the "user_id" by which the
    /// forum knows a person.
    /// </summary>
    public static Address removeUserFromAlliance(int alliance_user_id) => new("/alliance/removeAllianceUser", ("alliance_user_id", alliance_user_id));
    public static Address sendAllianceJoinRequest(int id) => new("/alliance/sendRequest", ("id", id));
    /// <summary>
    /// The key is longer than the argument's name: the server reads "cofounder_alliance_user_id",
    /// so this too is a membership number.
    /// </summary>
    public static Address coFounderRequest(int cofounder_id) => new("/alliance/setCoFounder", ("cofounder_alliance_user_id", cofounder_id));
    public static Address allianceHomePage(int id) => new("/alliance/unityNewView", ("id", id));
    public static Address registrationType() => new("/alliance/update");

    /// <summary>
    /// Both numbers are int and are told apart by position alone, so swapped arguments compile and
    /// reach the server under the wrong keys.
    /// </summary>
    public static Address donatePlayer(int id, int alliance_user_id) =>
        new("/allianceParticipantSeries/donatePlayer", ("id", id), ("alliance_user_id", alliance_user_id));
    public static Address getTeamsforAllStartCommanderTeamSelection(int series_id) =>
        new("/allianceParticipantSeries/getTeamsforAllStartCommanderTeamSelection", ("series_id", series_id));
    public static Address getTeamsforHomeTeamSelection(int series_id) =>
        new("/allianceParticipantSeries/getTeamsforHomeTeamSelection", ("series_id", series_id));
    public static Address challengeAllianceOpponent(int alliance_participant_series_id, int opponent_id) =>
        new("/allianceParticipantSeries/selectOpponent",
            ("alliance_participant_series_id", alliance_participant_series_id), ("opponent_id", opponent_id));
    /// <summary>
    /// The parameters form one collection expression because a plain params list can't take single
    /// pairs together with the run of parameters that Numbered makes from the list. The series
    /// comes first, then the chosen members.
    /// </summary>
    public static Address setAllianceSeriesAllStarTeam(List<int> alliance_user_model_id_list, int series_id) =>
        new("/allianceParticipantSeries/setAllianceSeriesAllStarTeam",
        [
            ("series_id", series_id), .. Numbered("alliance_user_model_id_list", alliance_user_model_id_list),
        ]);
    /// <summary>
    /// Carries the same keys as the all-star team above and differs in the path alone, so a mix-up
    /// of the two shows neither in the compiler nor in the parameters.
    /// </summary>
    public static Address setAllianceHomeTeams(List<int> alliance_user_model_id_list, int series_id) =>
        new("/allianceParticipantSeries/setHomeTeams",
        [
            ("series_id", series_id), .. Numbered("alliance_user_model_id_list", alliance_user_model_id_list),
        ]);
    /// <summary>
    /// The second argument, plain id, is sent as "alliance_id"; the series comes first here,
    /// whereas allianceSeriesPage begins with the alliance.
    /// </summary>
    public static Address getSeriesData(int series_id, int id) =>
        new("/allianceParticipantSeries/unitySeriesData", ("series_id", series_id), ("alliance_id", id));
    public static Address allianceSeriesPage(int alliance_id, string type) =>
        new("/allianceParticipantSeries/unitySeriesView", ("alliance_id", alliance_id), ("type", type));

    /// <summary>
    /// Names a place in the squads by two numbers, while the donation below names a team by its
    /// "team_id"; a team_number doesn't serve there.
    /// </summary>
    public static Address joinSquadOfAllianceSeries(int squad_number, int team_number) =>
        new("/allianceSeries/addTeamToAllianceSquad", ("squad_number", squad_number), ("team_number", team_number));
    public static Address DonatePlayerToTheSquadTeamOfAllianceSeries(int player_id, int team_id) =>
        new("/allianceSeries/donateAcePlayer", ("player_id", player_id), ("team_id", team_id));
    public static Address getCompleteMatchesListOfCurrentAllianceSeries() => new("/allianceSeries/getAllMatches");
    public static Address getPlayersListForDonationInAllianceSeries() => new("/allianceSeries/getDonatableAcePlayers");
    public static Address allianceSeriesKnockoutMatches(int alliance_id, int squad_id) =>
        new("/allianceSeries/knockouts", ("alliance_id", alliance_id), ("squad_id", squad_id));
    public static Address allianceNewSeriesPage(int alliance_id) => new("/allianceSeries/view", ("alliance_id", alliance_id));

    public static Address getChallengeAllianceMatchDay(int alliance_match_day_id, int challenged_team_id) =>
        new("/allianceWorldCup/challengeTeamInWorldCup",
            ("alliance_match_day_id", alliance_match_day_id), ("challenged_team_id", challenged_team_id));
    /// <summary>
    /// Has the same path, keys and argument order as getDonateAllianceMatchDay, so both give the
    /// same request. Despite the other's name, which begins with get, either one asks for the
    /// donation itself.
    /// </summary>
    public static Address donateLoanPlayerForAllianceWorldCupMatchDay(int alliance_match_day_id, int player_id, int to_donate_team_id) =>
        new("/allianceWorldCup/donateLoanPlayerForAllianceWorldCupMatchDay",
            ("alliance_match_day_id", alliance_match_day_id), ("player_id", player_id), ("to_donate_team_id", to_donate_team_id));
    public static Address getDonateAllianceMatchDay(int alliance_match_day_id, int player_id, int to_donate_team_id) =>
        new("/allianceWorldCup/donateLoanPlayerForAllianceWorldCupMatchDay",
            ("alliance_match_day_id", alliance_match_day_id), ("player_id", player_id), ("to_donate_team_id", to_donate_team_id));
    /// <summary>
    /// Lists the players that could go to one team on one match day.
    /// getPlayerListForAllianceWorldCupDonation builds the same request, so a new key has to be
    /// added to both.
    /// </summary>
    public static Address getAllianceWorldCupPlayerDonationList(int alliance_match_day_id, int to_donate_team_id) =>
        new("/allianceWorldCup/getAllianceWorldCupPlayerDonationList",
            ("alliance_match_day_id", alliance_match_day_id), ("to_donate_team_id", to_donate_team_id));
    public static Address getPlayerListForAllianceWorldCupDonation(int alliance_match_day_id, int to_donate_team_id) =>
        new("/allianceWorldCup/getAllianceWorldCupPlayerDonationList",
            ("alliance_match_day_id", alliance_match_day_id), ("to_donate_team_id", to_donate_team_id));
    public static Address allianceMatchSetOrder(int alliance_match_day_id) =>
        new("/allianceWorldCup/getDefaultMatchOrderAttributesForAllianceWorldCup", ("alliance_match_day_id", alliance_match_day_id));
    /// <summary>
    /// Shares its path with getAllianceGroupData, as the knockout tab does with
    /// getAllianceKnockoutData; the callers differ, not the request.
    /// </summary>
    public static Address allianceWorldCupGroupTabData() => new("/allianceWorldCup/getGroupData");
    public static Address getAllianceGroupData() => new("/allianceWorldCup/getGroupData");
    public static Address getAllianceData() => new("/allianceWorldCup/GetIndexTabData");
    public static Address allianceWorldCupKnockoutTabData() => new("/allianceWorldCup/getKnockoutFixtures");
    public static Address getAllianceKnockoutData() => new("/allianceWorldCup/getKnockoutFixtures");
    public static Address allianceWorldCupMatchDayMatches(int match_day_id) => new("/allianceWorldCup/getMatchDayMatchesData", ("match_day_id", match_day_id));
    /// <summary>
    /// The argument is called alliance_match_day_id but travels as "match_day_id", as in
    /// allianceWorldCupMatchDayMatches. The methods that follow send the longer key, so the two
    /// spellings can't be made alike here without the server.
    /// </summary>
    public static Address getAllianceMatchDayMatches(int alliance_match_day_id) =>
        new("/allianceWorldCup/getMatchDayMatchesData", ("match_day_id", alliance_match_day_id));
    public static Address getAlliancePopupData(int alliance_match_day_id) =>
        new("/allianceWorldCup/getMatchDayRelatedData", ("alliance_match_day_id", alliance_match_day_id));
    public static Address getAllianceTeamData(int alliance_match_day_id, int team_id) =>
        new("/allianceWorldCup/getOpponentLoadLineupDetails", ("alliance_match_day_id", alliance_match_day_id), ("team_id", team_id));
    public static Address allianceWorldCupOverview() => new("/allianceWorldCup/getOverviewTabData");
    public static Address getTeamsListForPlayerDonation(int alliance_match_day_id) =>
        new("/allianceWorldCup/getTeamsListForPlayerDonation", ("alliance_match_day_id", alliance_match_day_id));
}
