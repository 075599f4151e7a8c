namespace Vantrel.Server;

/// <summary>
/// Lets computer managers chat. They reply to private messages after a while, join in group chats now and then, and
/// sometimes start a conversation themselves.
/// </summary>
sealed class SmallTalk(World world) : IScheduled, IDaily
{
    /// <summary>The range of real seconds that a computer manager takes to reply.</summary>
    const int MinDelay = 6;
    const int MaxDelay = 35;

    const float GroupAnswerChance = .8f;
    const float TalkChance = .7f;

    const int Greeters = 3;
    const int MaxUnread = 3;

    /// <summary>Computer managers don't talk about matches that are older than this, on the world's clock.</summary>
    const int MaxResultAge = WorldClock.Day;

    /// <summary>A separate random generator, so that small talk changes nothing else in the world.</summary>
    readonly Dice dice = new(world.Options.Seed + (ulong)world.Now);

    public long Due => world.PlannedMessages.Select(word => word.At).DefaultIfEmpty(long.MaxValue).Min();

    public void Run()
    {
        foreach (var word in world.PlannedMessages.Where(word => word.At <= world.Now).ToList())
        {
            world.PlannedMessages.Remove(word);
            if (word.ManagerId != 0)
                WritePlanned(word);
            else if (word.LeagueId != 0)
                TalkAboutResult(world.MatchesIn[word.LeagueId], word.Box);
            else if (world.Chats.CupOf(word.Box) is { } cup)
                TalkAboutResult(
                    world.TiesIn[(cup.Id, cup.Round - 1)].SelectMany(tie => world.MatchesOfTie[tie.Id]),
                    word.Box
                );
        }
    }

    /// <summary>
    /// Lets computer managers talk about the day's results, in the leagues of human managers and in the global chat.
    /// </summary>
    public void PassDay()
    {
        foreach (
            var league in world
                .Managers.Where(manager => !manager.IsComputer)
                .Select(world.LeagueOf)
                .OfType<ClubLeague>()
                .Distinct()
                .ToList()
        )
            PlanResult(league.ChatBox, league.Id);
        PlanResult(
            ChatPage.GlobalChatBoxId,
            dice.Pick(world.Leagues.Where(league => !league.IsOfNewcomers).ToList()).Id
        );
    }

    /// <summary>
    /// Lets a computer manager talk about the latest round of a cup, if human managers take part in the cup.
    /// </summary>
    public void Discuss(Cup cup)
    {
        if (world.EntriesIn[cup.Id].Exists(entry => entry.ClubId != 0 && world.IsHumanClub(entry.ClubId)))
            PlanResult(cup.ChatBox);
    }

    /// <summary>
    /// Sometimes plans a message about a result. It is written a moment later, when all matches of the day are over.
    /// </summary>
    void PlanResult(int box, int leagueId = 0)
    {
        if (dice.Chance(TalkChance))
            world.PlannedMessages.Add(
                new()
                {
                    Box = box,
                    LeagueId = leagueId,
                    At = world.Clock.TimeAfter(dice.Next(MinDelay, MaxDelay)),
                }
            );
    }

    /// <summary>
    /// Plans a private message from a computer manager to a human one. Does nothing for any other pair.
    /// </summary>
    public void PlanMessage(Manager writer, Manager reader, Topic topic)
    {
        if (writer.IsComputer && !reader.IsComputer)
            Plan(writer, world.Chats.Between(writer, reader).ChatBox, topic);
    }

    /// <summary>
    /// Lets a new friend write to a manager, unless the manager already has several unread conversations from making
    /// many friends at once.
    /// </summary>
    public void PlanFriendMessage(Manager friend, Manager reader)
    {
        int plannedMessages = world.PlannedMessages.Count(word =>
            world.Chats.ConversationOf(word.Box) is { } talk
            && (talk.FirstId == reader.Id || talk.SecondId == reader.Id)
        );
        if (world.ChatNews.CountNews(reader) + plannedMessages < MaxUnread)
            PlanMessage(friend, reader, Topic.Befriended);
    }

    /// <summary>Lets a computer manager say something in a group chat.</summary>
    /// <param name="about">The manager whom the message is about, or null.</param>
    public void Remark(Manager writer, int box, Topic topic, Manager? about = null) =>
        Plan(writer, box, topic, about: about?.Id ?? 0);

    /// <summary>Cancels planned messages about a manager, because they are no longer true.</summary>
    public void CancelPlanned(Topic topic, Manager about)
    {
        foreach (
            var word in world
                .PlannedMessages.Where(word => word.AboutId == about.Id && word.Topic == topic.ToString())
                .ToList()
        )
            world.PlannedMessages.Remove(word);
    }

    /// <summary>Lets a few computer managers greet a new manager in the global chat.</summary>
    public void Welcome(Manager newcomer)
    {
        var greeters = new HashSet<Manager>();
        for (int i = 0; i < Greeters; i++)
            if (SomebodyIn(ChatPage.GlobalChatBoxId, newcomer) is { } greeter && greeters.Add(greeter))
                Plan(greeter, ChatPage.GlobalChatBoxId, Topic.Welcome, about: newcomer.Id);
    }

    /// <summary>Lets a computer manager who takes part in the chat reply to a message.</summary>
    public void OnMessage(ChatMessage message)
    {
        var writer = world.Managers[message.ManagerId];
        if (world.Chats.ConversationOf(message.Box) is { } conversation)
        {
            if (world.Managers[conversation.OtherIdOf(writer)] is { IsComputer: true } other)
                Plan(other, message.Box, Topics.Of(message.Text), message.Id);
        }
        // questions always get a reply. So do messages in a match's chat, where there may be no other human to answer
        else if (
            (message.Text.Contains('?') || world.Chats.MatchOf(message.Box) != null || dice.Chance(GroupAnswerChance))
            && (SpokenTo(message) ?? SomebodyIn(message.Box, writer)) is { IsComputer: true } listener
        )
            Plan(
                listener,
                message.Box,
                Topics.Of(message.Text, duringMatch: world.Chats.MatchOf(message.Box) != null),
                message.Id
            );
    }

    /// <summary>
    /// Returns the manager to whom a message is addressed: the author of the message to which it replies, or a manager
    /// whose first name it mentions. If several share the name, those who have written in the chat come first, latest
    /// first, then human managers. Null if nobody is addressed.
    /// </summary>
    Manager? SpokenTo(ChatMessage message)
    {
        // messages from the server have no author
        if (world.Managers.Find(world.ChatMessages.Find(message.AnsweredId)?.ManagerId ?? 0) is { } answered)
            return answered;
        var words = message.Text.Split(' ').Select(word => word.Trim(',', '.', '!', '?', ':')).ToHashSet();
        return world
            .Chats.Of(message.Box)
            .Select(earlier => world.Managers.Find(earlier.ManagerId))
            .OfType<Manager>()
            .Concat(world.Managers.Where(other => !other.IsComputer))
            .FirstOrDefault(other => other.Id != message.ManagerId && words.Contains(FirstNameOf(other)));
    }

    static string FirstNameOf(Manager manager) => manager.Name.Split(' ')[0];

    void Plan(Manager writer, int box, Topic topic, int answered = 0, int about = 0)
    {
        // a computer manager who has several messages to reply to only replies to the last one
        foreach (
            var earlier in world
                .PlannedMessages.Where(word =>
                    word.ManagerId == writer.Id && word.Box == box && word.AnsweredId != 0 && answered != 0
                )
                .ToList()
        )
            world.PlannedMessages.Remove(earlier);
        world.PlannedMessages.Add(
            new()
            {
                ManagerId = writer.Id,
                Box = box,
                Topic = topic.ToString(),
                AnsweredId = answered,
                AboutId = about,
                At = world.Clock.TimeAfter(dice.Next(MinDelay, MaxDelay)),
            }
        );
    }

    void WritePlanned(PlannedMessage word)
    {
        var writer = world.Managers[word.ManagerId];
        if (
            world.Chats.ConversationOf(word.Box) is { } conversation
            && world.Blocks.AnyBetween(writer, world.Managers[conversation.OtherIdOf(writer)])
        )
            return;
        var other = world.Managers.Find(
            word.AboutId != 0
                ? word.AboutId
                : world.Chats.ConversationOf(word.Box)?.OtherIdOf(writer)
                    ?? world.ChatMessages.Find(word.AnsweredId)?.ManagerId
                    ?? 0
        );
        bool isRoom = world.Chats.ConversationOf(word.Box) == null;
        WritePhrase(
            word.Box,
            writer,
            Enum.Parse<Topic>(word.Topic),
            FactsOf(writer, other),
            isRoom ? word.AnsweredId : 0
        );
    }

    /// <summary>
    /// Writes a phrase that fits the facts. Phrases that haven't been used in this chat are preferred, then those that
    /// were used there longest ago. Among equals, the phrase that was used longest ago in any chat is chosen.
    /// </summary>
    void WritePhrase(int box, Manager writer, Topic topic, Dictionary<string, string> facts, int answered = 0)
    {
        string phrase = dice.Pick([
            .. Phrases.Of(Personalities.Of(writer), topic, facts).GroupBy(LastHeard).MinBy(heard => heard.Key)!,
        ]);
        world.Chats.Write(box, writer, Phrases.Fill(phrase, facts), answered, phrase);

        (int Here, int Anywhere) LastHeard(string phrase)
        {
            var said = world.ChatMessagesSaying[phrase];
            return (said.FindLast(message => message.Box == box)?.Id ?? 0, said.LastOrDefault()?.Id ?? 0);
        }
    }

    /// <summary>
    /// Returns what a computer manager can talk about, such as the club's best player, and its place in the league
    /// today.
    /// </summary>
    /// <param name="other">The manager to whom the writer speaks, or null.</param>
    Dictionary<string, string> FactsOf(Manager writer, Manager? other)
    {
        var club = world.Clubs[writer.ClubId];
        var players = world.PlayersOf(club);
        var facts = new Dictionary<string, string>
        {
            ["club"] = club.Name,
            ["star"] = players.MaxBy(Ratings.SkillIndex)!.Name,
            ["young"] = players.MaxBy(player => player.BornAt)!.Name,
        };
        if (world.Alliances.Of(writer) is { } alliance)
        {
            facts["alliance"] = alliance.Name;
            facts["level"] = AllianceLevels.NameOf(world.Alliances.LevelOf(alliance));
        }
        if (world.Loans.BorrowedBy(club).FirstOrDefault() is { } borrowed)
            facts["borrowed"] = borrowed.Name;
        if (other != null)
            facts["name"] = FirstNameOf(other);
        if (world.Leagues.Find(club.LeagueId) is { RoundsPlayed: > 0 } league)
        {
            facts["place"] = Ordinal.Of(league.Table.FindIndex(standing => standing.ClubId == club.Id) + 1);
            // the leader, or the next club if the writer's own club leads
            facts["leader"] = world.Clubs[league.Table.First(standing => standing.ClubId != club.Id).ClubId].Name;
        }
        if (world.Preparations.NextMatchOf(writer) is { } next && next.OpponentOf(club.Id) != other?.ClubId)
            facts["next"] = world.Clubs[next.OpponentOf(club.Id)].Name;
        return facts;
    }

    /// <summary>Picks a random computer manager who takes part in a chat. Null if there is none.</summary>
    Manager? SomebodyIn(int box, Manager writer)
    {
        var clubs =
            box == ChatPage.GlobalChatBoxId ? world.Clubs.Where(club => club.LeagueId != 0).Select(club => club.Id)
            : world.Chats.MatchOf(box) is { } match ? [match.HomeId, match.AwayId]
            : world.Alliances.Of(writer) is { } alliance && alliance.ChatBox == box
                ? world.Alliances.ManagersOf(alliance).Select(manager => manager.ClubId)
            : world.Chats.CupOf(box) is { } cup ? world.EntriesIn[cup.Id].Select(entry => entry.ClubId)
            : world.LeagueOf(writer) is { } league && league.ChatBox == box
                ? league.Table.Select(standing => standing.ClubId)
            : [];
        var candidates = clubs
            .Select(world.ManagerOf)
            .Where(manager => manager.IsComputer && !world.Blocks.AnyBetween(manager, writer))
            .ToList();
        return candidates.Count == 0 ? null : dice.Pick(candidates);
    }

    void TalkAboutResult(IEnumerable<ClubMatch> matches, int box)
    {
        var played = matches.Where(match => match.WinnerId > 0 && match.StartsAt > world.Now - MaxResultAge).ToList();
        if (played.Count == 0)
            return;
        var match = dice.Pick(played);
        int clubId = dice.Chance(.5f) ? match.HomeId : match.AwayId;
        var writer = world.ManagerOf(clubId);
        if (!writer.IsComputer)
            return;
        var facts = FactsOf(writer, null);
        facts["opponent"] = world.Clubs[match.OpponentOf(clubId)].Name;
        facts["result"] = Format.Capitalized(match.Result);
        if (world.Cricketers.Find(match.PlayerOfTheMatchId) is { } best)
            facts[best.ClubId == clubId ? "hero" : "villain"] = best.Name;
        if (match.LeagueId != 0)
            facts["points"] = "Two points";
        WritePhrase(box, writer, TopicOf(match, hasWon: match.WinnerId == clubId), facts);
    }

    static Topic TopicOf(ClubMatch match, bool hasWon)
    {
        const int Few = 6;
        const int ManyRuns = 50;
        const int EarlyBy = 30;
        var (winner, loser) = match.WinnerId == match.HomeId ? (match.Home, match.Away) : (match.Away, match.Home);
        int lead = winner.Runs - loser.Runs;
        int ballsLeft = LineupRules.Balls - winner.Balls;
        // a successful chase ends as soon as the target is passed, so its lead in runs is always small. Such a win was
        // only close if few balls or wickets were left
        bool isShort = lead <= Few;
        bool isClose = isShort && (ballsLeft <= Few || winner.Wickets >= 8);
        bool isClear = lead >= ManyRuns || isShort && ballsLeft >= EarlyBy;
        return isClose ? (hasWon ? Topic.WonClosely : Topic.LostClosely)
            : isClear ? (hasWon ? Topic.WonClearly : Topic.LostClearly)
            : hasWon ? Topic.Won
            : Topic.Lost;
    }
}

/// <summary>A message that a computer manager is about to write.</summary>
[StoredAs("PlannedWord")]
sealed class PlannedMessage : Entity
{
    public int ManagerId,
        Box,
        AnsweredId;

    /// <summary>The ID of the manager whom the message is about, or 0.</summary>
    public int AboutId;

    /// <summary>
    /// The ID of the league whose result the message is about, or 0 for a result in the cup to which the chat belongs.
    /// Only used if <see cref="ManagerId"/> is 0.
    /// </summary>
    public int LeagueId;

    /// <summary>The name of a <see cref="Server.Topic"/>.</summary>
    public string Topic = "";

    /// <summary>When the message will be written, in world time.</summary>
    public long At;
}

sealed partial class World
{
    public Table<PlannedMessage> PlannedMessages => field ??= Table<PlannedMessage>();
    public SmallTalk SmallTalk => field ??= Component<SmallTalk>();
}
