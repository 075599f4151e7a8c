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

    /// <summary>The chances that a computer manager replies in a group chat, and that one talks about a result.</summary>
    const float GroupAnswerChance = .8f;
    const float ResultChance = .7f;

    /// <summary>
    /// If this many people have written in a group chat within an hour, they answer each other. Computer managers then
    /// only reply when they are addressed, and only one of them greets each new manager.
    /// </summary>
    const int PeopleInLivelyChat = 5;

    const int MaxGreeters = 3;
    const int MaxUnread = 3;

    /// <summary>Computer managers don't talk about matches that are older than this, on the world's clock.</summary>
    const int MaxResultAge = WorldClock.Day;

    /// <summary>A separate random generator, so that small talk changes nothing else in the world.</summary>
    readonly Dice dice = new(world.Options.Seed + (ulong)world.Now);

    public long Due => world.PlannedMessages.Select(planned => planned.At).DefaultIfEmpty(long.MaxValue).Min();

    public void Run() =>
        world
            .PlannedMessages.Where(planned => planned.At <= world.Now)
            .ForEachGuarded(Write, world.PlannedMessages.Remove);

    void Write(PlannedMessage planned)
    {
        world.PlannedMessages.Remove(planned);
        if (planned.IsAboutResult)
            TalkAboutResult(MatchesFor(planned), planned.Box);
        else
            WritePlanned(planned);
    }

    /// <summary>Returns the matches of the league or the latest cup round that a planned message is about.</summary>
    IEnumerable<ClubMatch> MatchesFor(PlannedMessage planned)
    {
        if (planned.LeagueId != 0)
            return world.MatchesIn[planned.LeagueId];
        if (world.Chats.CupOf(planned.Box) is not { } cup)
            return [];
        var latestTies = world.TiesIn[(cup.Id, cup.Round - 1)];
        return latestTies.SelectMany(tie => world.MatchesOfTie[tie.Id]);
    }

    /// <summary>
    /// Lets computer managers talk about the day's results, in the leagues of human managers and in the global chat.
    /// </summary>
    public void PassDay()
    {
        var leaguesOfPeople = world
            .Managers.Where(manager => !manager.IsComputer)
            .Select(world.LeagueOf)
            .OfType<ClubLeague>()
            .Distinct()
            .ToList();
        foreach (var league in leaguesOfPeople)
            PlanResultByChance(league.ChatBox, league.Id);
        var globalLeague = dice.Pick(world.Leagues.Where(league => !league.IsOfNewcomers).ToList());
        PlanResultByChance(ChatPage.GlobalChatBoxId, globalLeague.Id);
    }

    /// <summary>
    /// Lets a computer manager talk about the latest round of a cup, if human managers take part in the cup.
    /// </summary>
    public void Discuss(Cup cup)
    {
        if (world.EntriesIn[cup.Id].Exists(entry => entry.ClubId != 0 && world.IsHumanClub(entry.ClubId)))
            PlanResultByChance(cup.ChatBox);
    }

    /// <summary>
    /// Sometimes plans a message about a result. It is written a moment later, when all matches of the day are over.
    /// </summary>
    void PlanResultByChance(int box, int leagueId = 0)
    {
        if (!dice.Chance(ResultChance))
            return;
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
            Plan(writer, world.Chats.GetOrCreateConversation(writer, reader).ChatBox, topic);
    }

    /// <summary>
    /// Lets a new friend write to a manager, unless the manager already has several unread conversations from making
    /// many friends at once.
    /// </summary>
    public void PlanFriendMessage(Manager friend, Manager reader)
    {
        int plannedCount = world.PlannedMessages.Count(planned =>
            world.Chats.ConversationOf(planned.Box)?.Has(reader) == true
        );
        if (world.ChatNews.CountNews(reader) + plannedCount < MaxUnread)
            PlanMessage(friend, reader, Topic.Befriended);
    }

    /// <summary>Lets a computer manager say something in a group chat.</summary>
    /// <param name="about">The manager whom the message is about, or null.</param>
    public void Remark(Manager writer, int box, Topic topic, Manager? about = null) =>
        Plan(writer, box, topic, about: about?.Id ?? 0);

    /// <summary>Cancels planned messages about a manager, because they are no longer true.</summary>
    public void CancelPlanned(Topic topic, Manager about)
    {
        var outdated = world
            .PlannedMessages.Where(planned => planned.AboutId == about.Id && planned.Topic == topic.ToString())
            .ToList();
        foreach (var planned in outdated)
            world.PlannedMessages.Remove(planned);
    }

    /// <summary>Lets a few computer managers greet a new manager in the global chat.</summary>
    public void Welcome(Manager newcomer)
    {
        int maxGreeters = IsLively(ChatPage.GlobalChatBoxId) ? 1 : MaxGreeters;
        var greeters = new HashSet<Manager>();
        for (int i = 0; i < maxGreeters; i++)
        {
            var greeter = PickSpeaker(ChatPage.GlobalChatBoxId, newcomer);
            if (greeter == null || greeters.Contains(greeter))
                continue;
            greeters.Add(greeter);
            Plan(greeter, ChatPage.GlobalChatBoxId, Topic.Welcome, about: newcomer.Id);
        }
    }

    /// <summary>Lets a computer manager who takes part in the chat reply to a message.</summary>
    public void OnMessage(ChatMessage message)
    {
        var writer = world.Managers[message.ManagerId];
        if (world.Chats.ConversationOf(message.Box) is { } conversation)
        {
            var partner = world.Managers[conversation.OtherIdOf(writer)];
            if (partner.IsComputer)
                Plan(partner, message.Box, Topics.Recognise(message.Text), message.Id);
            return;
        }
        // questions always get a reply. So do messages in a match's chat, where there may be no other human to answer
        bool isAboutMatch = world.Chats.MatchOf(message.Box) != null;
        bool getsReply = message.Text.Contains('?') || isAboutMatch || dice.Chance(GroupAnswerChance);
        if (!getsReply)
            return;
        var speaker = FindAddressee(message);
        if (speaker == null && !IsLively(message.Box))
            speaker = PickSpeaker(message.Box, writer);
        if (speaker is { IsComputer: true })
            Plan(speaker, message.Box, Topics.Recognise(message.Text, duringMatch: isAboutMatch), message.Id);
    }

    /// <summary>Whether <see cref="PeopleInLivelyChat"/> have written in a chat lately.</summary>
    bool IsLively(int box)
    {
        var writerIds = world
            .Chats.MessagesIn(box)
            .TakeWhile(message => message.At > world.Clock.Unix - WorldClock.Hour)
            .Select(message => message.ManagerId)
            .Distinct();
        return writerIds.Count(id => world.Managers.Find(id) is { IsComputer: false }) >= PeopleInLivelyChat;
    }

    /// <summary>
    /// Returns the manager to whom a message is addressed: the author of the message to which it replies, or a manager
    /// whose first name it mentions. If several share the name, those who have written in the chat come first, latest
    /// first, then human managers. Null if nobody is addressed.
    /// </summary>
    Manager? FindAddressee(ChatMessage message)
    {
        if (FindAnsweredManager(message.AnsweredId) is { } answered)
            return answered;
        var words = message.Text.Split(' ').Select(word => word.Trim(',', '.', '!', '?', ':')).ToHashSet();
        var writers = world
            .Chats.MessagesIn(message.Box)
            .Select(earlier => world.Managers.Find(earlier.ManagerId))
            .OfType<Manager>();
        var people = world.Managers.Where(manager => !manager.IsComputer);
        return writers
            .Concat(people)
            .FirstOrDefault(other => other.Id != message.ManagerId && words.Contains(FirstNameOf(other)));
    }

    /// <summary>
    /// Returns the author of the message to which another one replies. Null if there is no such message, or if the
    /// server wrote it.
    /// </summary>
    Manager? FindAnsweredManager(int answeredMessageId)
    {
        var answered = world.ChatMessages.Find(answeredMessageId);
        return answered == null ? null : world.Managers.Find(answered.ManagerId);
    }

    static string FirstNameOf(Manager manager) => manager.Name.Split(' ')[0];

    /// <param name="answered">The ID of the message to which the planned one replies, or 0.</param>
    /// <param name="about">The ID of the manager whom the message is about, or 0.</param>
    void Plan(Manager writer, int box, Topic topic, int answered = 0, int about = 0)
    {
        // a computer manager who has several messages to reply to only replies to the last one
        if (answered != 0)
            CancelReplies(writer, box);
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

    void CancelReplies(Manager writer, int box)
    {
        var replies = world
            .PlannedMessages.Where(planned => planned.ManagerId == writer.Id && planned.Box == box)
            .Where(planned => planned.AnsweredId != 0)
            .ToList();
        foreach (var reply in replies)
            world.PlannedMessages.Remove(reply);
    }

    void WritePlanned(PlannedMessage planned)
    {
        var writer = world.Managers[planned.ManagerId];
        var conversation = world.Chats.ConversationOf(planned.Box);
        var partner = conversation == null ? null : world.Managers[conversation.OtherIdOf(writer)];
        if (partner != null && world.Blocks.AnyBetween(writer, partner))
            return;
        var other =
            planned.AboutId != 0
                ? world.Managers.Find(planned.AboutId)
                : partner ?? FindAnsweredManager(planned.AnsweredId);
        // only messages in group chats quote the one to which they reply
        int quotedId = conversation == null ? planned.AnsweredId : 0;
        WritePhrase(planned.Box, writer, Enum.Parse<Topic>(planned.Topic), FactsOf(writer, other), quotedId);
    }

    /// <summary>
    /// Writes a phrase that fits the facts. Phrases that haven't been used in this chat are preferred, then those that
    /// were used there longest ago. Among equals, the phrase that was used longest ago in any chat is chosen.
    /// </summary>
    void WritePhrase(int box, Manager writer, Topic topic, Dictionary<string, string> facts, int answered = 0)
    {
        var phrases = Phrases.GetPhrases(Personalities.Of(writer), topic, facts);
        var leastRecentPhrases = phrases.GroupBy(LastUseOf).MinBy(group => group.Key)!;
        string phrase = dice.Pick(leastRecentPhrases.ToList());
        world.Chats.Write(box, writer, Phrases.Fill(phrase, facts), answered, phrase);

        // the IDs of the latest messages with the phrase, or 0 if there are none
        (int InThisChat, int InAnyChat) LastUseOf(string phrase)
        {
            var messages = world.ChatMessagesSaying[phrase];
            int lastInThisChat = messages.FindLast(message => message.Box == box)?.Id ?? 0;
            int lastInAnyChat = messages.LastOrDefault()?.Id ?? 0;
            return (lastInThisChat, lastInAnyChat);
        }
    }

    /// <summary>
    /// Returns what a computer manager can talk about, such as the club's best player, and its place in the league
    /// today. The keys are the words in braces in the <see cref="Phrases"/>.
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
        if (world.Loans.BorrowedBy(club).FirstOrDefault() is { } borrowed)
            facts["borrowed"] = borrowed.Name;
        if (other != null)
            facts["name"] = FirstNameOf(other);
        if (world.Preparations.NextMatchOf(writer) is { } next && next.OpponentOf(club.Id) != other?.ClubId)
            facts["next"] = world.Clubs[next.OpponentOf(club.Id)].Name;
        if (world.Alliances.AllianceOf(writer) is { } alliance)
        {
            facts["alliance"] = alliance.Name;
            facts["level"] = AllianceLevels.NameOf(world.Alliances.LevelOf(alliance));
        }
        if (world.Leagues.Find(club.LeagueId) is { RoundsPlayed: > 0 } league)
            AddTable(facts, league, club);
        return facts;
    }

    /// <summary>Adds the club's place in the league, and who leads it (or comes second, if the club itself leads).</summary>
    void AddTable(Dictionary<string, string> facts, ClubLeague league, Club club)
    {
        facts["place"] = Ordinal.Of(league.Table.FindIndex(standing => standing.ClubId == club.Id) + 1);
        var topRival = league.Table.First(standing => standing.ClubId != club.Id);
        facts["leader"] = world.Clubs[topRival.ClubId].Name;
    }

    /// <summary>
    /// Picks a random computer manager who takes part in a chat, to speak to the manager who has written there. Null if
    /// there is none.
    /// </summary>
    Manager? PickSpeaker(int box, Manager writer)
    {
        var candidates = FindClubsIn(box, writer)
            .Select(world.ManagerOf)
            .Where(manager => manager.IsComputer && !world.Blocks.AnyBetween(manager, writer))
            .ToList();
        return candidates.Count == 0 ? null : dice.Pick(candidates);
    }

    /// <summary>Returns the IDs of the clubs whose managers take part in a group chat.</summary>
    IEnumerable<int> FindClubsIn(int box, Manager writer)
    {
        if (box == ChatPage.GlobalChatBoxId)
            return world.Clubs.Where(club => club.LeagueId != 0).Select(club => club.Id);
        if (world.Chats.MatchOf(box) is { } match)
            return [match.HomeId, match.AwayId];
        if (world.Alliances.AllianceOf(writer) is { } alliance && alliance.ChatBox == box)
            return world.Alliances.ManagersOf(alliance).Select(manager => manager.ClubId);
        if (world.Chats.CupOf(box) is { } cup)
            return world.EntriesIn[cup.Id].Select(entry => entry.ClubId);
        if (world.LeagueOf(writer) is { } league && league.ChatBox == box)
            return league.Table.Select(standing => standing.ClubId);
        return [];
    }

    /// <summary>
    /// Picks one of the matches, and one of its clubs. If a computer manager runs this club, they write about the
    /// result.
    /// </summary>
    void TalkAboutResult(IEnumerable<ClubMatch> matches, int box)
    {
        var recentMatches = matches
            .Where(match => match.WinnerId > 0 && match.StartsAt > world.Now - MaxResultAge)
            .ToList();
        if (recentMatches.Count == 0)
            return;
        var match = dice.Pick(recentMatches);
        int clubId = dice.Chance(.5f) ? match.HomeId : match.AwayId;
        var writer = world.ManagerOf(clubId);
        if (writer.IsComputer)
            WritePhrase(box, writer, TopicOf(match, hasWon: match.WinnerId == clubId), FactsAbout(match, writer));
    }

    /// <summary>Returns what a computer manager can say about a match of their own club.</summary>
    Dictionary<string, string> FactsAbout(ClubMatch match, Manager writer)
    {
        var facts = FactsOf(writer, other: null);
        facts["opponent"] = world.Clubs[match.OpponentOf(writer.ClubId)].Name;
        facts["result"] = Format.Capitalized(match.Result);
        if (world.Cricketers.Find(match.PlayerOfTheMatchId) is { } bestPlayer)
            facts[bestPlayer.ClubId == writer.ClubId ? "hero" : "villain"] = bestPlayer.Name;
        // only phrases about victories mention the points, and there are none in cups and playoffs
        bool countsForTable = world.Leagues.Find(match.LeagueId) is { } league && match.Round < league.Rounds;
        if (countsForTable)
            facts["points"] = "Two points";
        return facts;
    }

    static Topic TopicOf(ClubMatch match, bool hasWon)
    {
        const int FewRuns = 6;
        const int ManyRuns = 50;
        const int FewBalls = 6;
        const int ManyBalls = 30;
        const int ManyWickets = 8;
        var (winner, loser) = match.WinnerId == match.HomeId ? (match.Home, match.Away) : (match.Away, match.Home);
        int lead = winner.Runs - loser.Runs;
        int ballsLeft = LineupRules.Balls - winner.Balls;
        // a successful chase ends as soon as the target is passed, so its lead in runs is always small. Such a win was
        // only close if few balls or wickets were left
        bool isLeadSmall = lead <= FewRuns;
        bool isClose = isLeadSmall && (ballsLeft <= FewBalls || winner.Wickets >= ManyWickets);
        bool isClear = lead >= ManyRuns || isLeadSmall && ballsLeft >= ManyBalls;
        if (isClose)
            return hasWon ? Topic.WonClosely : Topic.LostClosely;
        if (isClear)
            return hasWon ? Topic.WonClearly : Topic.LostClearly;
        return hasWon ? Topic.Won : Topic.Lost;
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
    /// Whether the message is about the result of a match. Its writer is only chosen when it is written.
    /// </summary>
    public bool IsAboutResult => ManagerId == 0;

    /// <summary>
    /// The ID of the league whose result the message is about, or 0 for a result in the cup to which the chat belongs.
    /// Only used if <see cref="IsAboutResult"/> is true.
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
