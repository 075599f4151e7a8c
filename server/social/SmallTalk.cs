namespace Vantrel.Server;

/// <summary>
/// What computer managers say. Whoever writes to one gets an answer after a while, somebody in a room answers too, and now and
/// then one begins by himself.
/// </summary>
sealed class SmallTalk(World world) : IHappening, IDaily
{
    /// <summary>Real seconds in which somebody reads and answers.</summary>
    const int Soonest = 6, Latest = 35;

    const float ChanceOfARoom = .8f, ChanceOfAWord = .7f;

    const int Greeters = 3;

    /// <summary>Recent matches that are worth a word.</summary>
    const int Fresh = WorldClock.Day;

    /// <summary>What is said changes nothing else in the world.</summary>
    readonly Dice dice = new(world.Options.Seed + (ulong)world.Now);

    public long Due => world.PlannedWords.Select(word => word.At).DefaultIfEmpty(long.MaxValue).Min();

    public void Happen()
    {
        foreach (var word in world.PlannedWords.Where(word => word.At <= world.Now).ToList())
        {
            world.PlannedWords.Remove(word);
            Say(word);
        }
    }

    /// <summary>Whoever has won or lost today has something to say, in the leagues where somebody reads it and among all.</summary>
    public void PassDay()
    {
        foreach (var league in world.Managers.Where(manager => !manager.IsComputer).Select(manager => world.Leagues.Find(world.Clubs[manager.ClubId].LeagueId))
            .OfType<ClubLeague>().Distinct().ToList())
            if (dice.Chance(ChanceOfAWord)) Tell(league, league.ChatBox);
        if (dice.Chance(ChanceOfAWord)) Tell(dice.Pick(world.Leagues.Where(league => !league.IsOfNewcomers).ToList()), GlobalChatResponse.GlobalChatBoxId);
    }

    /// <summary>A computer manager writes to somebody of whom he has something to say.</summary>
    public void Write(Manager writer, Manager reader, Topic topic)
    {
        if (!reader.IsComputer) Plan(writer, world.Chats.Between(writer, reader).ChatBox, topic);
    }

    /// <summary>A new manager is greeted by some who have been here longer.</summary>
    public void Welcome(Manager newcomer)
    {
        for (int i = 0; i < Greeters; i++)
            if (SomebodyIn(GlobalChatResponse.GlobalChatBoxId, newcomer) is { } greeter) Plan(greeter, GlobalChatResponse.GlobalChatBoxId, Topic.Welcome, about: newcomer.Id);
    }

    /// <summary>Somebody has written, and those who read along may answer.</summary>
    public void Hear(ChatMessage message)
    {
        var writer = world.Managers[message.ManagerId];
        if (world.Chats.ConversationOf(message.Box) is { } conversation)
        {
            if (world.Managers[conversation.With(writer)] is { IsComputer: true } other) Plan(other, message.Box, Topics.Of(message.Text), message.Id);
        }
        else if (dice.Chance(ChanceOfARoom) && SomebodyIn(message.Box, writer) is { } listener)
            Plan(listener, message.Box, Topics.Of(message.Text), message.Id);
    }

    void Plan(Manager writer, int box, Topic topic, int answered = 0, int about = 0)
    {
        // who has several messages to answer answers the last one
        foreach (var earlier in world.PlannedWords.Where(word => word.ManagerId == writer.Id && word.Box == box && word.AnsweredId != 0 && answered != 0).ToList())
            world.PlannedWords.Remove(earlier);
        world.PlannedWords.Add(new()
        {
            ManagerId = writer.Id, Box = box, Topic = topic.ToString(), AnsweredId = answered, AboutId = about, At = world.Clock.After(dice.Between(Soonest, Latest)),
        });
    }

    void Say(PlannedWord word)
    {
        var writer = world.Managers[word.ManagerId];
        if (world.Chats.ConversationOf(word.Box) is { } conversation && world.Blocks.Between(writer, world.Managers[conversation.With(writer)])) return;
        string text = Phrases.Pick(Tempers.Of(writer), Enum.Parse<Topic>(word.Topic), dice);
        bool isRoom = world.Chats.ConversationOf(word.Box) == null;
        if (world.Managers.Find(word.AboutId) is { } about) text = text.Replace("{name}", about.Name);
        world.Chats.Write(word.Box, writer, text.Replace("{club}", world.Clubs[writer.ClubId].Name), isRoom ? word.AnsweredId : 0);
    }

    /// <summary>A computer manager who is in the same room.</summary>
    Manager? SomebodyIn(int box, Manager writer)
    {
        var clubs = box == GlobalChatResponse.GlobalChatBoxId ? world.Clubs.Where(club => club.LeagueId != 0).Select(club => club.Id)
            : world.Chats.MatchOf(box) is { } match ? [match.HomeId, match.AwayId]
            : world.Leagues.Find(world.Clubs[writer.ClubId].LeagueId) is { } league && league.ChatBox == box ? league.Table.Select(standing => standing.ClubId)
            : [];
        var there = clubs.Select(id => world.Managers[world.Clubs[id].ManagerId]).Where(manager => manager.IsComputer && !world.Blocks.Between(manager, writer)).ToList();
        return there.Count == 0 ? null : dice.Pick(there);
    }

    void Tell(ClubLeague league, int box)
    {
        var played = world.MatchesIn[league.Id].Where(match => match.Status == MatchStatus.Ended && match.StartsAt > world.Now - Fresh && match.WinnerId != 0).ToList();
        if (played.Count == 0) return;
        var match = dice.Pick(played);
        int clubId = dice.Chance(.5f) ? match.HomeId : match.AwayId;
        var writer = world.Managers[world.Clubs[clubId].ManagerId];
        if (!writer.IsComputer) return;
        string text = Phrases.Pick(Tempers.Of(writer), match.WinnerId == clubId ? Topic.Won : Topic.Lost, dice);
        world.Chats.Write(box, writer, text.Replace("{opponent}", world.Clubs[match.OpponentOf(clubId)].Name).Replace("{result}", AppHelper.FirstCharToUpper(match.Result)));
    }
}

/// <summary>Something that a computer manager is about to say.</summary>
sealed class PlannedWord : Entity
{
    public int ManagerId, Box, AnsweredId;

    /// <summary>The manager of whom he speaks; 0: nobody.</summary>
    public int AboutId;

    /// <summary>The name of a <see cref="Server.Topic"/>.</summary>
    public string Topic = "";

    /// <summary>On the world's clock.</summary>
    public long At;
}

sealed partial class World
{
    public Table<PlannedWord> PlannedWords => field ??= Table<PlannedWord>();
    public SmallTalk SmallTalk => field ??= Part<SmallTalk>();
}
