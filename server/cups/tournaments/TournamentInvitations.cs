namespace Vantrel.Server;

/// <summary>
/// Managers ask others into their tournament while its draw is still to come. Computers answer at once, people get a notice; whoever has come
/// can name one who has asked him, and that one is paid. Now and then a computer manager asks, too.
/// </summary>
sealed class TournamentInvitations(World world)
{
    /// <summary>
    /// In Glintcoins: less than any fee, and so much of it never comes back. So nobody earns by asking his friend and being asked by him.
    /// </summary>
    public const int Reward = 1;

    /// <summary>That a manager is asked when a new one opens: once in an evening.</summary>
    const float ChanceOfACall = .12f;

    /// <summary>Real seconds since somebody was here, after which nobody asks him any more.</summary>
    const int Forgotten = 7 * 24 * 3600;

    /// <summary>How likely a computer manager comes along.</summary>
    static float ReadinessOf(Manager manager) => Tempers.Of(manager) switch { Temper.Eager => .95f, Temper.Warm => .8f, Temper.Dry => .6f, _ => .5f };

    Tournaments Kind => world.MatchKinds.Find<Tournaments>();

    /// <summary>The tournament into which a manager can still ask others; null when there is none.</summary>
    public Cup? OpenTo(Manager manager) => Kind.Of(world.Clubs[manager.ClubId]).Find(cup => cup.IsOpen);

    public bool MayAsk(Manager manager, Manager other) => other != manager && OpenTo(manager) is { } cup && IsFree(cup, manager, other);

    bool IsFree(Cup cup, Manager manager, Manager other) =>
        !cup.Invitations.Exists(invitation => invitation.InviterId == manager.Id && invitation.InvitedId == other.Id) && !world.Blocks.Between(manager, other)
        // only people come where all places are taken
        && (!other.IsComputer || world.EntriesIn[cup.Id].Count < Tournaments.Clubs)
        && world.Clubs.Find(other.ClubId) is { } club && Kind.WhyNot(club, cup) == "";

    /// <summary>Whom he may want to ask: people who were here lately, his friends first, and then the managers of his league.</summary>
    public List<Manager> KnownTo(Manager manager)
    {
        var friends = world.Friendships.Of(manager).ToHashSet();
        var people = world.Managers.Where(other => !other.IsComputer && other.SeenAt > world.Clock.Unix - Forgotten).OrderByDescending(friends.Contains);
        var rivals = world.LeagueOf(manager)?.Table.Select(standing => world.ManagerOf(standing.ClubId)) ?? [];
        return [.. people.Concat(friends).Concat(rivals).Distinct()];
    }

    /// <summary>People among a manager's friends who have entered a tournament.</summary>
    public List<Manager> FriendsIn(Cup cup, Manager manager) =>
        world.EntriesIn[cup.Id].ConvertAll(entry => world.ManagerOf(entry.ClubId))
            .FindAll(other => !other.IsComputer && world.Friendships.AreFriends(manager, other));

    /// <summary>Which people among his friends can't come along, and what would help; empty: all can.</summary>
    public string WhyWithout(Manager manager)
    {
        if (OpenTo(manager) is not { } cup) return "";
        var friends = world.Friendships.Of(manager).FindAll(friend => !friend.IsComputer && world.LeagueOf(friend) != null);
        var early = friends.FindAll(friend => Reputations.LevelOf(friend) < Kind.FirstLevel);
        var unfit = friends.Except(early).Where(friend => !Kind.IsFor(cup, world.Clubs[friend.ClubId])).ToList();
        var reasons = new List<string>();
        if (early.Count > 0) reasons.Add($"{NamesOf(early)} can come along from manager level {Kind.FirstLevel} on.");
        if (unfit.Count > 0)
        {
            var forAll = TournamentTier.All[unfit.Append(manager).Max(one => TournamentTier.Of(world.LeagueOf(one)!.Division))];
            reasons.Add($"The {Kind.TitleOf(cup)} isn't for {NamesOf(unfit)}, but the {forAll.Name} takes you all.");
        }
        return string.Join(" ", reasons);

        static string NamesOf(List<Manager> managers) => Format.List(managers.ConvertAll(one => one.Name));
    }

    /// <summary>Whoever is asked now has a day of the world to come along.</summary>
    public void Begin(Cup cup)
    {
        foreach (var manager in world.Managers.Where(world.IsThere).ToList())
            if (CupFor(manager) == cup && world.Dice.Chance(ChanceOfACall)) CallAlong(manager);
    }

    /// <summary>The open one that is meant for clubs like his; null where he has no league.</summary>
    Cup? CupFor(Manager manager) => world.LeagueOf(manager) is { } league
        ? world.CupRounds.Open(Kind, TournamentTier.Of(league.Division)) : null;

    /// <summary>A computer manager whom he knows enters the tournament that is meant for clubs like his, and asks him to come along.</summary>
    public void CallAlong(Manager manager)
    {
        if (CupFor(manager) is not { } cup || Kind.WhyNot(world.Clubs[manager.ClubId], cup) != "") return;
        var hosts = KnownTo(manager).FindAll(host => host.IsComputer && Tempers.Likes(host, manager) && IsFree(cup, host, manager)
            && Kind.WhyNot(world.Clubs[host.ClubId], cup) == "");
        if (hosts.Count == 0) return;
        var host = world.Dice.Pick(hosts);
        world.CupRounds.Enter(cup, world.Clubs[host.ClubId]);
        Ask(host, manager);
    }

    /// <returns>What the manager hears of it.</returns>
    public string Ask(Manager manager, Manager other)
    {
        if (OpenTo(manager) is not { } cup) throw new Refusal("Enter a tournament first! Until its draw you can ask others to come along.");
        world.Blocks.Respect(manager, other);
        if (world.CupRounds.EntryOf(cup, world.Clubs[other.ClubId]) != null) throw new Refusal($"{other.Name} is in it already.");
        if (!MayAsk(manager, other)) throw new Refusal($"{other.Name} can't come along this time.");
        world.Cups.Change(cup).Invitations.Add(new() { InviterId = manager.Id, InvitedId = other.Id });
        if (!other.IsComputer)
        {
            world.Notices.Tell(other, NewsOf(manager, Kind.TitleOf(cup)), PageNames.Tournament, cup.Id, urgentUntil: manager.IsComputer ? 0 : cup.DrawnAt);
            return $"{other.Name} will read it.";
        }
        if (!Tempers.Likes(other, manager) || !world.Dice.Chance(ReadinessOf(other))) return $"{other.Name} will think about it.";
        world.CupRounds.Enter(cup, world.Clubs[other.ClubId]);
        return $"{other.Name} comes along!";
    }

    static string NewsOf(Manager inviter, string title) => $"{inviter.Name} asks you to come into the {title}.";

    /// <summary>After the draw nobody can come along any more, and nobody needs to read that he could.</summary>
    public void End(Cup cup) => TakeBack(cup, cup.Invitations);

    /// <summary>Until the draw a manager can change his mind. Whoever was to come along with him reads of it no more.</summary>
    public void Leave(Manager manager, Cup cup)
    {
        TakeBack(cup, cup.Invitations.Where(invitation => invitation.InviterId == manager.Id));
        world.CupRounds.Leave(world.CupRounds.EntryOf(cup, world.Clubs[manager.ClubId])!);
    }

    void TakeBack(Cup cup, IEnumerable<CupInvitation> invitations)
    {
        foreach (var invitation in invitations)
            if (world.Managers.Find(invitation.InviterId) is { } inviter && world.Managers.Find(invitation.InvitedId) is { } invited)
                world.Notices.Unsay(invited, NewsOf(inviter, Kind.TitleOf(cup)));
    }

    /// <summary>Those who have asked him into a tournament in which he is now, while he hasn't named one of them.</summary>
    public List<Manager> InvitersOf(Manager manager, Cup cup) =>
        world.CupRounds.EntryOf(cup, world.Clubs[manager.ClubId]) is { InviterId: 0 } ? HostsOf(manager, cup) : [];

    /// <summary>Those in a tournament who have asked him to come, whether he has or not.</summary>
    public List<Manager> HostsOf(Manager manager, Cup cup) =>
    [
        .. cup.Invitations.Where(invitation => invitation.InvitedId == manager.Id)
            .Select(invitation => world.Managers.Find(invitation.InviterId)).OfType<Manager>()
            .Where(inviter => world.EntriesIn[cup.Id].Exists(entry => entry.ClubId == inviter.ClubId)),
    ];

    public void Thank(Manager manager, Cup cup, int inviterId)
    {
        var inviter = InvitersOf(manager, cup).Find(inviter => inviter.Id == inviterId)
            ?? throw new Refusal("You can thank one of those who have asked you, once.");
        var entry = world.CupEntries.Change(world.CupRounds.EntryOf(cup, world.Clubs[manager.ClubId])!);
        (entry.InviterId, entry.Fee) = (inviter.Id, entry.Fee - Reward);
        world.Bank.PayGlintcoins(inviter, Reward, $"{manager.Name} came into the {Kind.TitleOf(cup)}");
        world.Notices.Tell(inviter, $"{manager.Name} has come into the {Kind.TitleOf(cup)} because of you. That is worth {Quantity.Of(Reward, "Glintcoin")}.",
                PageNames.Tournament, cup.Id);
    }
}

sealed partial class World
{
    public TournamentInvitations TournamentInvitations => field ??= Part<TournamentInvitations>();
}
