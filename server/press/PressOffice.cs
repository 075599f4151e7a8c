/*
 * Keeps the stories in a table of World, with an index by club. Publish checks a story, records
 * the action, stores the story, and then tells its readers. Reading skips hidden stories, while
 * the IPublicPlace members give access to all of them. Both the limit per club and IPublicPlace
 * delete through the same Remove, which also clears the notices.
 */
namespace Vantrel.Server;

/// <summary>
/// Publishes the press releases of members' clubs, and notifies the manager's followers and the other managers of the
/// league.
/// </summary>
sealed class PressOffice(World world) : IPublicPlace
{
    /// <summary>
    /// Counts recorded actions rather than stored stories, so removing a story doesn't free a place
    /// for the day. The manual quotes this number.
    /// </summary>
    public const int StoriesPerDay = 3;

    /// <summary>The number of stories kept for each club.</summary>
    const int MaxStories = 50;

    /// <summary>Returns a club's stories except hidden ones, latest first.</summary>
    public IEnumerable<PressStory> StoriesOf(Club club) =>
        world.PressStoriesOf[club.Id].AsEnumerable().Reverse().Where(story => !world.PublicTexts.IsHidden(story));

    /// <summary>Finds a story that isn't hidden.</summary>
    public PressStory Find(int id) =>
        world.PressStories.Find(id) is { } story && !world.PublicTexts.IsHidden(story)
            ? story
            : throw new Refusal("This story isn't in the papers any more.");

    /// <summary>
    /// The order matters. Texts are trimmed before their length is checked. The limit is checked
    /// before the action is recorded: with two stories today the third passes, and the fourth finds
    /// a count of 3 and is refused. PlanComment needs the action to be recorded already.
    /// </summary>
    public void Publish(Manager manager, string title, string text)
    {
        title = title.Trim();
        text = text.Trim();
        EnsureCanPublish(manager, title, text);
        world.Actions.Record(manager, Actions.PressStory);
        var club = world.Clubs[manager.ClubId];
        var story = AddStory(club, title, text);
        var readers = ReadersOf(manager, club);
        Notify(readers, club, story);
        PlanComment(readers, manager);
    }

    /// <summary>Adds a story, and removes the club's oldest one if there are too many.</summary>
    PressStory AddStory(Club club, string title, string text)
    {
        var story = world.PressStories.Add(
            new()
            {
                ManagerId = club.ManagerId,
                ClubId = club.Id,
                Title = title,
                Text = text,
                At = world.Clock.Unix,
            }
        );
        var stories = world.PressStoriesOf[club.Id];
        // The new story is already counted, so the 51st removes the first in the index. One
        // removal is enough, because each call adds one story. Hidden stories count too.
        if (stories.Count > MaxStories)
            Remove(stories[0]);
        return story;
    }

    /// <exception cref="Refusal">The text isn't allowed, or the manager has published enough for today.</exception>
    void EnsureCanPublish(Manager manager, string title, string text)
    {
        // An empty text has no visible character and is refused here. Trimming alone wouldn't stop
        // a text made up of other characters that IsVisible rejects.
        if (!title.Any(PublicTexts.IsVisible) || !text.Any(PublicTexts.IsVisible))
            throw new Refusal("The papers want a headline and a story.");
        if (title.Length > TextLimits.Headline)
            throw new Refusal($"A headline can have up to {TextLimits.Headline} characters.");
        if (text.Length > TextLimits.PressRelease)
            throw new Refusal($"A story can have up to {Format.Number(TextLimits.PressRelease)} characters.");
        world.PublicTexts.Check(manager, $"{title}\n{text}");
        if (world.Actions.Today(manager).CountOf(Actions.PressStory) >= StoriesPerDay)
            throw new Refusal(
                $"The papers take {StoriesPerDay} stories a day. They take more {world.Clock.NextDayText}."
            );
    }

    void Notify(List<Manager> readers, Club club, PressStory story)
    {
        foreach (var reader in readers)
            world.Notices.Add(
                reader,
                $"{club.Name} in the papers: \"{story.Title}\"",
                PageNames.PressRelease,
                story.Id
            );
    }

    /// <summary>Lets a computer manager comment on the first story of a day.</summary>
    void PlanComment(List<Manager> readers, Manager author)
    {
        // Today's story has already been recorded, so the first one gives a count of 1, not 0.
        bool isFirstStory = world.Actions.Today(author).CountOf(Actions.PressStory) == 1;
        var computerReaders = readers.FindAll(reader => reader.IsComputer);
        // Picking needs at least one computer manager among the readers.
        if (isFirstStory && computerReaders.Count > 0)
            world.SmallTalk.PlanMessage(world.Dice.Pick(computerReaders), author, Topic.Press);
    }

    /// <summary>The manager's followers, and the other managers of the league.</summary>
    List<Manager> ReadersOf(Manager manager, Club club)
    {
        var followers = world.FollowersOf[manager.Id].Select(follow => world.Managers[follow.ManagerId]);
        var league = world.Leagues.Find(club.LeagueId);
        // A club without a league has no rivals, so only followers are told.
        var rivals = league?.Table.Select(standing => world.ManagerOf(standing.ClubId)) ?? [];
        // Union drops duplicates, so a rival who also follows the manager gets one notice. The
        // author is in his own league's table and has to be taken out. With 4 followers, a table
        // of 8 and 2 managers in both, 10 remain, and 9 without the author, if nobody is blocked.
        return
        [
            .. followers.Union(rivals).Where(reader => reader != manager && !world.Blocks.AnyBetween(manager, reader)),
        ];
    }

    public void Report(Manager reader, PressStory story) =>
        world.PublicTexts.Report(reader, world.PressStories.Edit(story));

    void Remove(PressStory story)
    {
        // Notices that lead to the story go with it, since opening one would only bring the
        // refusal from Find. They are copied to a list first, because the loop removes from the
        // inbox being searched.
        var notices = world
            .Inbox.Where(notice => notice.Page == PageNames.PressRelease && notice.PageId == story.Id)
            .ToList();
        foreach (var notice in notices)
            world.Inbox.Remove(notice);
        world.PressStories.Remove(story);
    }

    /// <summary>
    /// Includes hidden stories, unlike StoriesOf and Find.
    /// </summary>
    IEnumerable<PublicText> IPublicPlace.Texts => world.PressStories;

    string IPublicPlace.Number(PublicText text) => $"P{text.Id}";

    string IPublicPlace.NameOf(PublicText text) => $"in the papers, \"{((PressStory)text).Title}\"";

    /// <summary>
    /// The casts here and in the neighbouring members require that the text is a PressStory, as
    /// those from Texts are.
    /// </summary>
    void IPublicPlace.Remove(PublicText text) => Remove((PressStory)text);

    void IPublicPlace.Keep(PublicText text) => world.PressStories.Edit((PressStory)text).IsKept = true;
}

sealed class PressStory : PublicText
{
    /// <summary>
    /// The key of PressStoriesOf, by which a club's stories are found and counted.
    /// </summary>
    public int ClubId;
    public string Title = "";
}

sealed partial class World
{
    public PressOffice PressOffice => field ??= Component<PressOffice>();
    public Table<PressStory> PressStories => field ??= Table<PressStory>();
    /// <summary>
    /// Created on first use and then kept, like the table it indexes.
    /// </summary>
    public Index<int, PressStory> PressStoriesOf => field ??= PressStories.IndexBy(story => story.ClubId);
}
