namespace Vantrel.Server;

/// <summary>
/// Handles invitations to tournaments. Managers can send them to each other until the draw. Computer managers answer at
/// once, and human managers get a notice. A manager who has entered can name one of the inviters, who then gets a
/// reward. Computer managers sometimes invite human managers, too.
/// </summary>
sealed class TournamentInvitations(World world)
{
    /// <summary>
    /// The reward for inviting a manager, in Glintcoins. Lower than any entry fee, and deducted from a refunded fee, so
    /// that two friends can't earn anything by inviting each other.
    /// </summary>
    public const int Reward = 1;

    /// <summary>
    /// The chance that a manager is invited by a computer manager when a tournament opens. This results in about one
    /// invitation per evening.
    /// </summary>
    const float ChanceToInvite = .12f;

    /// <summary>
    /// Human managers who have played within this many real seconds are the first to be suggested for invitations.
    /// </summary>
    const int MaxAbsence = 7 * 24 * 3600;

    static float ChanceToAccept(Manager manager) =>
        Personalities.Of(manager) switch
        {
            Personality.Eager => .95f,
            Personality.Warm => .8f,
            Personality.Dry => .6f,
            _ => .5f,
        };

    Tournaments Kind => world.MatchKinds.Find<Tournaments>();

    /// <summary>The tournament to which a manager can still invite others, or null if there is none.</summary>
    public Cup? UpcomingTournamentOf(Manager manager) =>
        Kind.TournamentsOf(world.Clubs[manager.ClubId]).Find(cup => cup.IsOpen);

    public bool CanInvite(Manager manager, Manager other) =>
        other != manager && UpcomingTournamentOf(manager) is { } cup && CanBeInvited(cup, manager, other);

    bool CanBeInvited(Cup cup, Manager manager, Manager other)
    {
        bool hasInvited = cup.Invitations.Exists(invitation =>
            invitation.InviterId == manager.Id && invitation.InvitedId == other.Id
        );
        if (hasInvited || world.Blocks.AnyBetween(manager, other))
            return false;
        // if all places are taken, only human managers can still enter, because a computer manager makes room for them
        bool areAllPlacesTaken = world.EntriesIn[cup.Id].Count >= Tournaments.ClubCount;
        if (areAllPlacesTaken && other.IsComputer)
            return false;
        return world.Clubs.Find(other.ClubId) is { } club && Kind.WhyNotEnter(club, cup) == "";
    }

    /// <summary>
    /// The managers whom a manager might want to invite. Human managers who have played lately come first, starting
    /// with friends. Then come all other friends, and the managers in the same league.
    /// </summary>
    public List<Manager> CandidatesFor(Manager manager)
    {
        var friends = world.Friendships.FriendsOf(manager).ToHashSet();
        var activeHumans = world
            .Managers.Where(other => !other.IsComputer && other.SeenAt > world.Clock.Unix - MaxAbsence)
            .OrderByDescending(friends.Contains);
        var rivals = world.LeagueOf(manager)?.Table.Select(standing => world.ManagerOf(standing.ClubId)) ?? [];
        // somebody who belongs to several of these groups is listed in the first one
        return [.. activeHumans.Union(friends).Union(rivals)];
    }

    /// <summary>The human friends of a manager who have entered a tournament.</summary>
    public List<Manager> FriendsIn(Cup cup, Manager manager) =>
        world
            .EntriesIn[cup.Id]
            .ConvertAll(entry => world.ManagerOf(entry.ClubId))
            .FindAll(other => !other.IsComputer && world.Friendships.AreFriends(manager, other));

    /// <summary>
    /// Names the manager's human friends who can't enter the same tournament, and says what would help. Empty if all
    /// can.
    /// </summary>
    public string WhyFriendsCannotEnter(Manager manager)
    {
        if (UpcomingTournamentOf(manager) is not { } cup)
            return "";
        var friends = world
            .Friendships.FriendsOf(manager)
            .FindAll(friend => !friend.IsComputer && world.LeagueOf(friend) != null);
        var belowLevel = friends.FindAll(friend => Reputations.LevelOf(friend) < Kind.MinLevel);
        var inWrongDivision = friends
            .Except(belowLevel)
            .Where(friend => !Kind.IsFor(cup, world.Clubs[friend.ClubId]))
            .ToList();
        var reasons = new List<string>();
        if (belowLevel.Count > 0)
            reasons.Add($"{NamesOf(belowLevel)} can join you from manager level {Kind.MinLevel}.");
        if (inWrongDivision.Count > 0)
        {
            string openToAll = FindTierOpenTo([manager, .. inWrongDivision]).Name;
            reasons.Add(
                $"{NamesOf(inWrongDivision)} can't enter the {Kind.TitleOf(cup)}, but the {openToAll} is open to you all."
            );
        }
        return string.Join(" ", reasons);

        static string NamesOf(List<Manager> managers) => Format.List(managers.ConvertAll(manager => manager.Name));
    }

    /// <summary>
    /// The tournament that all of the given managers can enter: that of the strongest club, because clubs from lower
    /// divisions can enter it, too.
    /// </summary>
    TournamentTier FindTierOpenTo(List<Manager> managers) =>
        TournamentTier.All[managers.Max(manager => TournamentTier.IndexOf(world.LeagueOf(manager)!.Division))];

    /// <summary>
    /// Called when a tournament opens for entries. Sends invitations to some managers, who have an in-game day to
    /// accept.
    /// </summary>
    public void OnCupOpened(Cup cup)
    {
        foreach (var manager in world.Managers.Where(world.IsActive).ToList())
            if (CupFor(manager) == cup && world.Dice.Chance(ChanceToInvite))
                InviteByComputer(manager);
    }

    /// <summary>The open tournament for the manager's division, or null if the club is in no league.</summary>
    Cup? CupFor(Manager manager)
    {
        var league = world.LeagueOf(manager);
        return league == null ? null : world.CupRounds.NextCupOf(Kind, TournamentTier.IndexOf(league.Division));
    }

    /// <summary>
    /// Invites a manager to the tournament for their division. The invitation comes from a computer manager, who enters
    /// first.
    /// </summary>
    public void InviteByComputer(Manager manager)
    {
        if (CupFor(manager) is not { } cup || Kind.WhyNotEnter(world.Clubs[manager.ClubId], cup) != "")
            return;
        var hosts = CandidatesFor(manager)
            .FindAll(host => host.IsComputer && Personalities.Likes(host, manager))
            .FindAll(host => CanBeInvited(cup, host, manager))
            .FindAll(host => Kind.WhyNotEnter(world.Clubs[host.ClubId], cup) == "");
        if (hosts.Count == 0)
            return;
        var host = world.Dice.Pick(hosts);
        world.CupRounds.Enter(cup, world.Clubs[host.ClubId]);
        Invite(host, manager);
    }

    /// <returns>The message for the manager who sent the invitation.</returns>
    public string Invite(Manager manager, Manager other)
    {
        if (UpcomingTournamentOf(manager) is not { } cup)
            throw new Refusal("Enter a tournament first! You can then invite others until the draw.");
        world.Blocks.EnsureNotBlocked(manager, other);
        if (world.CupRounds.EntryOf(cup, world.Clubs[other.ClubId]) != null)
            throw new Refusal($"{other.Name} has already entered.");
        if (!CanInvite(manager, other))
            throw new Refusal($"{other.Name} can't join you this time.");
        world.Cups.Edit(cup).Invitations.Add(new() { InviterId = manager.Id, InvitedId = other.Id });
        if (other.IsComputer)
            return AnswerByComputer(manager, other, cup);
        NotifyOfInvitation(manager, other, cup);
        return $"You've invited {other.Name}.";
    }

    void NotifyOfInvitation(Manager inviter, Manager invited, Cup cup)
    {
        string news = FormatNotice(inviter, Kind.TitleOf(cup));
        long urgentUntil = inviter.IsComputer ? 0 : cup.DrawnAt;
        world.Notices.Add(invited, news, PageNames.Tournament, cup.Id, urgentUntil);
    }

    /// <summary>Makes a computer manager enter a tournament or decline, and returns the answer to the inviter.</summary>
    string AnswerByComputer(Manager inviter, Manager invited, Cup cup)
    {
        bool accepts = Personalities.Likes(invited, inviter) && world.Dice.Chance(ChanceToAccept(invited));
        if (!accepts)
            return $"{invited.Name} will think about it.";
        world.CupRounds.Enter(cup, world.Clubs[invited.ClubId]);
        return $"{invited.Name} is coming!";
    }

    static string FormatNotice(Manager inviter, string title) => $"{inviter.Name} has invited you to join the {title}.";

    /// <summary>
    /// Called at the draw. Removes the notices of all invitations, because it is too late to accept them.
    /// </summary>
    public void OnCupDrawn(Cup cup) => RemoveNotices(cup, cup.Invitations);

    /// <summary>
    /// Withdraws a manager from a tournament before its draw, and removes the notices of the invitations that they have
    /// sent.
    /// </summary>
    public void Withdraw(Manager manager, Cup cup)
    {
        RemoveNotices(cup, cup.Invitations.Where(invitation => invitation.InviterId == manager.Id));
        world.CupRounds.Withdraw(world.CupRounds.EntryOf(cup, world.Clubs[manager.ClubId])!);
    }

    void RemoveNotices(Cup cup, IEnumerable<CupInvitation> invitations)
    {
        foreach (var invitation in invitations)
        {
            var inviter = world.Managers.Find(invitation.InviterId);
            var invited = world.Managers.Find(invitation.InvitedId);
            if (inviter != null && invited != null)
                world.Notices.RemoveByMessage(invited, FormatNotice(inviter, Kind.TitleOf(cup)));
        }
    }

    /// <summary>
    /// The managers who can be named as the inviter. Empty if the manager hasn't entered the tournament, or has already
    /// named somebody.
    /// </summary>
    public List<Manager> InvitersOf(Manager manager, Cup cup) =>
        world.CupRounds.EntryOf(cup, world.Clubs[manager.ClubId]) is { InviterId: 0 } ? HostsOf(manager, cup) : [];

    /// <summary>
    /// The managers who have entered a tournament and invited the given manager to it, whether or not that manager has
    /// entered, too.
    /// </summary>
    public List<Manager> HostsOf(Manager manager, Cup cup) =>
        [
            .. cup
                .Invitations.Where(invitation => invitation.InvitedId == manager.Id)
                .Select(invitation => world.Managers.Find(invitation.InviterId))
                .OfType<Manager>()
                .Where(inviter => world.EntriesIn[cup.Id].Exists(entry => entry.ClubId == inviter.ClubId)),
        ];

    /// <summary>Rewards one of the managers who have invited the given manager to a tournament.</summary>
    public void Thank(Manager manager, Cup cup, int inviterId)
    {
        var inviter = InvitersOf(manager, cup).Find(inviter => inviter.Id == inviterId)
            ?? throw new Refusal("You can only thank one of the managers who invited you.");
        var entry = world.CupEntries.Edit(world.CupRounds.EntryOf(cup, world.Clubs[manager.ClubId])!);
        entry.InviterId = inviter.Id;
        // the reward isn't refunded if the manager withdraws
        entry.Fee -= Reward;
        string reason = $"{manager.Name} joined the {Kind.TitleOf(cup)}";
        world.Bank.PayGlintcoins(inviter, Reward, reason);
        string news = $"{reason} because of you. You get {Quantity.Of(Reward, "Glintcoin")}!";
        world.Notices.Add(inviter, news, PageNames.Tournament, cup.Id);
    }
}

sealed partial class World
{
    public TournamentInvitations TournamentInvitations => field ??= Component<TournamentInvitations>();
}
