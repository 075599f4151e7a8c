/*
 * Turns threads, answers and managers into the records for pages, as one reader sees them: counts
 * and permissions are worked out for that reader, so the same thread can give two readers
 * different records. ForumEndpoints asks for plain cards in lists, for the whole post on its page,
 * and for older replies by the number already known. Nothing is kept between calls.
 */
namespace Vantrel.Server;

/// <summary>Creates the records that pages need to show posts, replies and their authors.</summary>
static class ForumCards
{
    const int AnswersPerPage = 20;
    const int MaxTitleLength = 90;

    /// <summary>
    /// Leaves the text and the comments unset, since lists show only the card; CreateWhole fills
    /// them in afterwards.
    /// </summary>
    public static ForumPost Create(ForumThread thread, Manager reader, World world) =>
        new()
        {
            Id = thread.Id,
            User = AuthorOf(thread, world),
            RepliesCount = world.Forum.AnswersFor(reader, thread).Count,
            LikesCount = world.Forum.LikersOf(reader, thread).Count,
            Title = thread.Title,
            TruncatedTitle = Truncate(thread.Title),
            Category = ForumTopics.CreateCard(thread.Topic),
            CreationTimeText = Quantity.Ago(world.Clock.Unix - thread.At),
            CanCurrentUserComment = world.Forum.CanAnswer(reader, thread),
            CanCurrentUserLike = Forum.CanLike(reader, thread),
            HasCurrentUserLiked = thread.LikedBy.Contains(reader.Id),
            CanCurrentUserEdit = world.Forum.CanChange(reader, thread),
            IsCurrentUserSubscribed = thread.Followers.Contains(reader.Id),
            HasCurrentUserReportedSpam = thread.ReportedBy.Contains(reader.Id),
        };

    /// <summary>
    /// A title of 90 characters stays whole; one of 91 is cut to its first 90, loses any spaces at
    /// the cut and gets an ellipsis.
    /// </summary>
    static string Truncate(string title) =>
        title.Length <= MaxTitleLength ? title : title[..MaxTitleLength].TrimEnd() + "…";

    /// <summary>Creates a post with its text and its latest replies.</summary>
    public static ForumPost CreateWhole(ForumThread thread, Manager reader, World world)
    {
        var post = Create(thread, reader, world);
        post.Content = SimpleHtml.Encode(thread.Text);
        var answers = world.Forum.AnswersFor(reader, thread);
        var pinned = answers.FindAll(answer => answer.IsPinned);
        // Pinned answers are all sent with the post, so only the others count towards the page
        // limit here and towards knownCount in CreateOlder.
        var others = answers.FindAll(answer => !answer.IsPinned);
        post.PinnedComments = pinned.ConvertAll(answer => Create(answer, reader, world));
        // TakeLast keeps the order of AnswersFor. Of 45 unpinned answers, numbers 26 to 45 are
        // shown and more are reported; of exactly 20, all are shown and none are left.
        post.Comments = [.. others.TakeLast(AnswersPerPage).Select(answer => Create(answer, reader, world))];
        post.HasMoreComments = others.Count > AnswersPerPage;
        return post;
    }

    /// <summary>Returns the replies that are older than those that the reader already has, newest first.</summary>
    /// <param name="knownCount">How many replies the reader already has.</param>
    public static OlderCommentsData CreateOlder(ForumThread thread, Manager reader, int knownCount, World world)
    {
        // Drops what the reader has from the end of the same unpinned list that CreateWhole uses.
        // With 45 answers and 20 known, 25 remain: 20 are returned and HasMoreComments is true.
        // With 40 known, the remaining 5 are returned and it is false.
        var olderAnswers = world
            .Forum.AnswersFor(reader, thread)
            .FindAll(answer => !answer.IsPinned)
            .SkipLast(knownCount)
            .Reverse()
            .ToList();
        return new()
        {
            Comments = [.. olderAnswers.Take(AnswersPerPage).Select(answer => Create(answer, reader, world))],
            HasMoreComments = olderAnswers.Count > AnswersPerPage,
        };
    }

    static ForumComment Create(ForumAnswer answer, Manager reader, World world) =>
        new()
        {
            Id = answer.Id,
            User = AuthorOf(answer, world),
            Content = SimpleHtml.Encode(answer.Text),
            LikesCount = world.Forum.LikersOf(reader, answer).Count,
            CreationTimeText = Quantity.Ago(world.Clock.Unix - answer.At),
            CanCurrentUserLike = Forum.CanLike(reader, answer),
            HasCurrentUserLiked = answer.LikedBy.Contains(reader.Id),
            CanCurrentUserEdit = world.Forum.CanChange(reader, answer),
            HasCurrentUserReportedSpam = answer.ReportedBy.Contains(reader.Id),
            TaggedUsers = [.. answer.TaggedIds.Select(id => Create(world.Managers[id], world))],
        };

    static User AuthorOf(PublicText text, World world)
    {
        // Texts from the server skip the lookup of a manager and a club, and get a fixed record
        // instead.
        if (!text.IsFromServer)
            return Create(world.Managers[text.ManagerId], world);
        return new()
        {
            TeamId = -1,
            UserName = "Vantrel",
            ForumName = "Vantrel",
            DisplayName = "Vantrel",
        };
    }

    /// <summary>
    /// Creates the record of a manager. Computer managers are marked as such in their names, so that nobody mistakes
    /// them for people.
    /// </summary>
    public static User Create(Manager manager, World world)
    {
        var user = TeamCards.Create(world.Clubs[manager.ClubId], world).User;
        user.ForumName = manager.IsComputer ? $"{manager.Name} · computer" : manager.Name;
        user.DisplayName = user.ForumName;
        return user;
    }
}
