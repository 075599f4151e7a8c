namespace Vantrel.Server;

/// <summary>One edition of a cup: open to entries until it is drawn, and then played round by round by the rules of its <see cref="CupKind"/>.</summary>
sealed class Cup : Entity
{
    /// <summary>The name of its <see cref="CupKind"/>.</summary>
    public string Kind = "";

    /// <summary>Several cups of a kind can be held side by side, for the strong and the weak for example.</summary>
    public int Level;

    /// <summary>From 1, among the editions of its kind and level.</summary>
    public int Number;

    /// <summary>That in which it has been drawn.</summary>
    public int Season;

    /// <summary>When it is drawn, on the world's clock. All its rounds follow from that.</summary>
    public long DrawnAt;

    /// <summary>The same as one of the <see cref="PeopleDays"/>, for a cup that goes by them; 0: it goes by the world's clock alone.</summary>
    public int DrawnOn;

    /// <summary>The one that is planned or played, from 0; <see cref="OpenToEntries"/> before the draw.</summary>
    public int Round = OpenToEntries;

    /// <summary>It waits for its draw, and nobody can enter any more.</summary>
    public bool IsFull;

    /// <summary>With those of the groups.</summary>
    public int Rounds;

    /// <summary>Days that its rounds have waited because somebody had to play in his league.</summary>
    public int DaysWaited;

    /// <summary>Ties of this round that aren't decided yet.</summary>
    public int OpenTies;

    /// <summary>When something is to be done for it; never while ties are on, and when it is over.</summary>
    public long NextAt;

    /// <summary>The clubs, or alliances, that have reached the final, and where they played; 0 until it is over.</summary>
    public int WinnerId, RunnerUpId, WinnerDivision, RunnerUpDivision;

    /// <summary>Whom managers have asked to take part.</summary>
    public List<CupInvitation> Invitations = [];

    public const int OpenToEntries = -1;

    public const int FirstChatBox = 60_000_000;

    /// <summary>Where those talk who take part.</summary>
    public int ChatBox => FirstChatBox + Id;

    public bool IsOpen => Round == OpenToEntries;

    public bool IsOver => !IsOpen && Round == Rounds;
}

/// <summary>One manager has asked another to come into a cup.</summary>
sealed class CupInvitation
{
    public int InviterId, InvitedId;
}

/// <summary>Who takes part in a cup.</summary>
sealed class CupEntry : Entity
{
    public const int StillIn = -1;

    public int CupId;

    /// <summary>Either a club or, where clubs play together, their alliance; the other one is 0. Guests have neither.</summary>
    public int ClubId, AllianceId;

    /// <summary>The clubs that play together, each in its place. 0: the place is free.</summary>
    public List<int> Squad = [];

    /// <summary>Players whom others of the alliance have lent to them.</summary>
    public List<Ace> Aces = [];

    /// <summary>In Glintcoins: what its manager has paid, and has back if he leaves before the draw.</summary>
    public int Fee;

    /// <summary>One of the <see cref="Boosts"/>, or 0: its manager hasn't chosen yet.</summary>
    public int Boost;

    /// <summary>Whom its manager sends, where he chooses that.</summary>
    public List<int> PlayerIds = [];

    /// <summary>Whom he has seen beside them, and doesn't send.</summary>
    public List<int> LeftOutIds = [];

    /// <summary>At the draw.</summary>
    public float Strength;

    /// <summary>Who has asked this manager to come: the one whom he has named; 0: nobody yet.</summary>
    public int InviterId;

    /// <summary>What its club has made in matches of the cup this season.</summary>
    public int Runs, Hundreds;

    /// <summary>Neighbours meet: the first and the second, the third and the fourth, and so on. It changes from round to round.</summary>
    public int Place;

    /// <summary>From 0, and the row in its table; <see langword="null"/> in a cup without groups.</summary>
    public int Group;
    public Standing? Standing;

    /// <summary>The round in which it went out, or <see cref="StillIn"/>.</summary>
    public int LostIn = StillIn;

    public bool IsIn => LostIn == StillIn;

    public IEnumerable<int> Clubs => Squad.Count == 0 ? [ClubId] : Squad.Where(clubId => clubId != 0);

    /// <summary>The club, or the alliance.</summary>
    public int SideId => ClubId + AllianceId;
}

/// <summary>Who meets whom in a round of a cup. It can take several matches; after a tie the home side goes on.</summary>
sealed class CupTie : Entity
{
    public int CupId, Round;

    /// <summary>From 0. The winners of two neighbours meet in the next round.</summary>
    public int Number;

    /// <summary>Two <see cref="CupEntry"/>s. The weaker one is at home, and the pitch is drawn by lot.</summary>
    public int HomeId, AwayId;
    public long StartsAt;

    /// <summary>The clubs of both sides, where these change from round to round.</summary>
    public List<int> HomeClubs = [], AwayClubs = [];
    public int HomeWins, AwayWins;

    /// <summary>Matches that haven't ended yet.</summary>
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
    public Index<(string Kind, int Level), Cup> CupsOf => field ??= Cups.By(cup => (cup.Kind, cup.Level));

    /// <summary>Those to which one can enter, and those for which something is to be done.</summary>
    public Index<bool, Cup> CupsThatAreOpen => field ??= Cups.By(cup => cup is { IsOpen: true, IsFull: false });
    public Index<bool, Cup> CupsThatWait => field ??= Cups.By(cup => cup.NextAt < long.MaxValue);
    public Index<int, CupEntry> EntriesIn => field ??= CupEntries.By(entry => entry.CupId);
    public Index<int, CupEntry> EntriesOf => field ??= CupEntries.By(entry => entry.ClubId);
    public Index<int, CupEntry> EntriesOfAlliance => field ??= CupEntries.By(entry => entry.AllianceId);
    public Index<(int CupId, int Round), CupTie> TiesIn => field ??= CupTies.By(tie => (tie.CupId, tie.Round));

    /// <summary>Those of a tie; a match outside the cups has the tie 0.</summary>
    public Index<int, LeagueMatch> MatchesOfTie => field ??= Matches.By(match => match.TieId);
}
