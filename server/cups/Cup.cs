using System.Text.Json.Serialization;

namespace Vantrel.Server;

/// <summary>
/// One edition of a cup: open to entries until it is drawn, and then played round by round by the rules of its
/// <see cref="CupKind"/>.
/// </summary>
sealed class Cup : Entity
{
    /// <summary>The name of the cup's <see cref="CupKind"/>.</summary>
    public string Kind = "";

    /// <summary>
    /// Distinguishes cups of the same kind that are held side by side, for example for strong and weak clubs.
    /// </summary>
    public int Level;

    /// <summary>The number of the edition, from 1. Each kind and level of cup is counted separately.</summary>
    public int Number;

    /// <summary>The season in which the cup was drawn.</summary>
    public int Season;

    /// <summary>The world time of the draw, from which the start times of all rounds are calculated.</summary>
    public long DrawnAt;

    /// <summary>
    /// The day of the draw, as counted by <see cref="ActiveDays"/>. 0 if the cup is scheduled by the world's clock
    /// instead.
    /// </summary>
    public int DrawnOn;

    /// <summary>
    /// The round that is planned or being played, from 0, or <see cref="OpenToEntries"/> before the draw.
    /// </summary>
    public int Round = OpenToEntries;

    /// <summary>Whether the cup accepts no more entries, although it hasn't been drawn yet.</summary>
    public bool IsFull;

    /// <summary>The number of rounds, including those of the groups.</summary>
    public int Rounds;

    /// <summary>
    /// The number of in-game days by which rounds have been postponed because a manager had to play in a league.
    /// </summary>
    public int DaysWaited;

    /// <summary>The number of ties in the current round that aren't decided yet.</summary>
    public int OpenTies;

    /// <summary>
    /// When the cup continues, in world time; <see cref="long.MaxValue"/> while ties are being played, and when the cup
    /// is over.
    /// </summary>
    public long NextAt;

    /// <summary>
    /// The IDs of the finalists (clubs or alliances), and the divisions in which they played. All are 0 until the cup
    /// is over.
    /// </summary>
    public int WinnerId,
        RunnerUpId,
        WinnerDivision,
        RunnerUpDivision;

    public List<CupInvitation> Invitations = [];

    public const int OpenToEntries = -1;

    public const int FirstChatBox = 60_000_000;

    /// <summary>The ID of the chat for the participants.</summary>
    public int ChatBox => FirstChatBox + Id;

    public bool IsOpen => Round == OpenToEntries;

    public bool IsOver => !IsOpen && Round == Rounds;
}

/// <summary>An invitation from one manager to another to enter a cup.</summary>
sealed class CupInvitation
{
    public int InviterId,
        InvitedId;
}

/// <summary>A participant in a cup: a club, or a squad of several clubs that play together.</summary>
sealed class CupEntry : Entity
{
    public const int StillIn = -1;

    public int CupId;

    /// <summary>
    /// The ID of the club, or of the alliance if several clubs play together; the other one is 0. Both are 0 for a
    /// squad of clubs that belong to no alliance and only make up the numbers.
    /// </summary>
    public int ClubId,
        AllianceId;

    /// <summary>
    /// The IDs of the clubs that play together, in the order of the squad's places. 0 for a free place.
    /// </summary>
    [JsonPropertyName("Squad")]
    public List<int> SquadClubIds = [];

    /// <summary>Players whom other members of the alliance have lent to the squad.</summary>
    [JsonPropertyName("Aces")]
    public List<LentPlayer> LentPlayers = [];

    /// <summary>The Glintcoins that the manager has paid. Refunded if the club leaves before the draw.</summary>
    public int Fee;

    /// <summary>The number of one of the <see cref="Boosts"/>, or 0 if the manager hasn't chosen one yet.</summary>
    public int Boost;

    /// <summary>The players whom the manager has chosen, in cups that offer a choice.</summary>
    public List<int> PlayerIds = [];

    /// <summary>
    /// The players whom the manager left out when they last chose. Eligible players who are neither here nor in
    /// <see cref="PlayerIds"/> have joined the club since then.
    /// </summary>
    public List<int> LeftOutIds = [];

    /// <summary>The participant's strength at the time of the draw.</summary>
    public float Strength;

    /// <summary>
    /// The ID of the manager who has been rewarded for inviting this participant, or 0 if there is none.
    /// </summary>
    public int InviterId;

    /// <summary>The runs and hundreds that the club has scored in matches of the cup this season.</summary>
    public int Runs,
        Hundreds;

    /// <summary>
    /// The position in the draw, which changes from round to round. Neighbours meet: the first and the second, the
    /// third and the fourth, and so on.
    /// </summary>
    public int Place;

    /// <summary>The number of the participant's group, from 0.</summary>
    public int Group;

    /// <summary>The participant's row in the group table, or null in a cup without groups.</summary>
    public Standing? Standing;

    /// <summary>The round in which the participant was knocked out, or <see cref="StillIn"/>.</summary>
    public int LostIn = StillIn;

    public bool IsStillIn => LostIn == StillIn;

    public IEnumerable<int> ClubIds => SquadClubIds.Count == 0 ? [ClubId] : SquadClubIds.Where(clubId => clubId != 0);

    /// <summary>The ID of the club or the alliance.</summary>
    public int SideId => ClubId + AllianceId;
}

/// <summary>
/// Two participants who meet in a round of a cup, in one match or several. If both win equally many matches, the home
/// side goes through.
/// </summary>
sealed class CupTie : Entity
{
    public int CupId,
        Round;

    /// <summary>
    /// The number of the tie in its round, from 0. The winners of neighbouring ties meet in the next round.
    /// </summary>
    public int Number;

    /// <summary>The IDs of two <see cref="CupEntry"/> records. The weaker side is at home.</summary>
    public int HomeId,
        AwayId;
    public long StartsAt;

    /// <summary>
    /// The IDs of the clubs that play for the home side, in cups where they change from round to round.
    /// </summary>
    [JsonPropertyName("HomeClubs")]
    public List<int> HomeClubIds = [];

    [JsonPropertyName("AwayClubs")]
    public List<int> AwayClubIds = [];
    public int HomeWins,
        AwayWins;

    /// <summary>The number of matches that haven't ended yet.</summary>
    public int MatchesLeft;

    public int WinnerId => HomeWins >= AwayWins ? HomeId : AwayId;

    public int LoserId => HomeWins >= AwayWins ? AwayId : HomeId;
}

sealed partial class World
{
    public Table<Cup> Cups => field ??= Table<Cup>();
    public Table<CupEntry> CupEntries => field ??= Table<CupEntry>();
    public Table<CupTie> CupTies => field ??= Table<CupTie>();

    /// <summary>The editions of a kind and level, the oldest first.</summary>
    public Index<(string Kind, int Level), Cup> CupsOf => field ??= Cups.IndexBy(cup => (cup.Kind, cup.Level));

    /// <summary>Cups that accept entries (key true), and all others (key false).</summary>
    public Index<bool, Cup> CupsThatAreOpen => field ??= Cups.IndexBy(cup => cup is { IsOpen: true, IsFull: false });

    /// <summary>
    /// Cups that <see cref="CupRounds"/> will continue at a set time (key true), and all others (key false).
    /// </summary>
    public Index<bool, Cup> CupsThatWait => field ??= Cups.IndexBy(cup => cup.NextAt < long.MaxValue);
    public Index<int, CupEntry> EntriesIn => field ??= CupEntries.IndexBy(entry => entry.CupId);
    public Index<int, CupEntry> EntriesOf => field ??= CupEntries.IndexBy(entry => entry.ClubId);
    public Index<int, CupEntry> EntriesOfAlliance => field ??= CupEntries.IndexBy(entry => entry.AllianceId);
    public Index<(int CupId, int Round), CupTie> TiesIn => field ??= CupTies.IndexBy(tie => (tie.CupId, tie.Round));

    /// <summary>The matches of a tie. Matches outside the cups are stored under 0.</summary>
    public Index<int, ClubMatch> MatchesOfTie => field ??= Matches.IndexBy(match => match.TieId);
}
