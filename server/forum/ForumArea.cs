/*
 * Connects each forum request with a handler in the constructor, and turns what World.Forum
 * returns into the data that games show. Requests about one post or answer look it up for the
 * asking manager first, so a refusal there ends them before anything changes. Lists share one
 * path: a predicate selects threads, Page cuts out a piece, and Write makes a card of each. A
 * first page carries the time at which it was made, and later ones are requested with such a time
 * and an offset.
 */
namespace Vantrel.Server;

/// <summary>Handles requests for the forum.</summary>
sealed class ForumArea : Area
{
    const int PostsOfAPage = 20;

    public ForumArea(World world) : base(world)
    {
        On(ApiHelper.GetForumListData).Answer(ShowAll);
        // Nothing about a list is kept between requests, so the topic and the words must come
        // again with each further page. With another filter, the offset would count in a different
        // list.
        On(ApiHelper.GetForumListFromOffset).Answer((manager, offset, asOf, topic, words) => More(manager, offset, asOf, Latest(topic, words)));
        On(ApiHelper.GetSubscribedForumList).Answer(manager => ShowFirst(manager, FollowedBy(manager)));
        On(ApiHelper.GetSubscribedForumListFromOffset).Answer((manager, offset, asOf) => More(manager, offset, asOf, FollowedBy(manager)));
        On(ApiHelper.GetNewbieForumList).Answer(manager => ShowFirst(manager, thread => thread.IsHelp));
        On(ApiHelper.GetUserForumPostList).Answer((manager, authorId) => ShowFirst(manager, thread => thread.ManagerId == authorId));

        On(ApiHelper.ForumCreateActivity).Answer(manager => new ForumNewPostData { AllowedCategoryList = new() { Categories = ForumTopics.All } });
        On(ApiHelper.CreatePost).Answer((manager, post) =>
            new ForumCreateResponse { Id = World.Forum.Post(manager, post.CategoryId, post.Title, post.Content).Id });
        On(ApiHelper.ForumUpdateActivity).Answer(ShowChangeable);
        On(ApiHelper.SubmitPost).Answer(Change);

        On(ApiHelper.ForumViewActivity).Answer(Read);
        // Posts and answers have separate overloads of Like and Report. Whether Find or FindAnswer
        // does the lookup decides which one runs, and in which table the ID is sought.
        On(ApiHelper.LikePost).Answer((manager, id) => Do(() => World.Forum.Like(manager, World.Forum.Find(manager, id))));
        On(ApiHelper.RenderPost).Answer((manager, id) => Likers(manager, World.Forum.Find(manager, id)));
        On(ApiHelper.ReportForSpam).Answer((manager, id) => Do(() => World.Forum.Report(manager, World.Forum.Find(manager, id)), Reported));
        On(ApiHelper.SubscribeUser).Answer((manager, id) =>
            Do(() => World.Forum.Follow(manager.Id, World.Forum.Find(manager, id)), "You'll hear of new answers."));
        On(ApiHelper.UnsubscribeUser).Answer((manager, id) =>
            Do(() => World.Forum.Unfollow(manager, World.Forum.Find(manager, id)), "You won't hear of this post any more."));

        On(ApiHelper.LoadMoreComments).Answer((manager, id, known) => ForumCards.CreateOlder(World.Forum.Find(manager, id), manager, known, World));
        On(ApiHelper.CreateComment).Answer((manager, text, id, tagged) => Do(() => World.Forum.Answer(manager, World.Forum.Find(manager, id), text, tagged)));
        On(ApiHelper.SubmitEditComment).Answer((manager, id, text, _, tagged) =>
            Do(() => World.Forum.Change(manager, World.Forum.FindAnswer(manager, id), text, tagged), "Your answer has been changed."));
        On(ApiHelper.LikeComment).Answer((manager, id) => Do(() => World.Forum.Like(manager, World.Forum.FindAnswer(manager, id))));
        On(ApiHelper.RenderCommentLikers).Answer((manager, id) => Likers(manager, World.Forum.FindAnswer(manager, id)));
        On(ApiHelper.ForumCommentReportForSpam).Answer((manager, id) => Do(() => World.Forum.Report(manager, World.Forum.FindAnswer(manager, id)), Reported));
    }

    const string Reported = "Thank you. Whoever runs this server has been told.";

    /// <param name="topic">The number of a topic, or 0 or less for all.</param>
    ForumAllData ShowAll(Manager manager, int topic, string words)
    {
        // Comes before the threads are read, so that its changes are already in this list.
        World.HelpPosts.PinUp();
        var threads = World.Forum.For(manager, World.Clock.Unix);
        var latest = threads.FindAll(Latest(topic, words));
        // Pinned threads pass the same filter but are sent all at once, not in pages. Latest
        // leaves them out, so no thread appears in both lists.
        var pinned = threads.FindAll(thread => thread.IsPinned && Fits(thread, topic, words));
        return new()
        {
            StickyPosts = new() { Posts = pinned.ConvertAll(thread => Write(thread, manager)) },
            LatestPosts = Page(latest, 0, manager), HasMorePosts = latest.Count > PostsOfAPage, RecentPostTimestamp = World.Clock.Unix,
            CategoryList = new() { Categories = ForumTopics.All },
        };
    }

    static Predicate<ForumThread> FollowedBy(Manager manager) => thread => thread.Followers.Contains(manager.Id);

    Predicate<ForumThread> Latest(int topic, string words) => thread => !thread.IsPinned && Fits(thread, topic, words);

    /// <summary>Whether a thread has the given topic and contains each of the words, in its title, its text or its writer's name.</summary>
    bool Fits(ForumThread thread, int topic, string words)
    {
        if (topic > 0 && thread.Topic != topic) return false;
        // The line breaks keep a word from matching across two parts: "winger" isn't found in the
        // title "Late win" followed by the text "Germany". A writer who no longer exists adds
        // nothing.
        string all = $"{thread.Title}\n{thread.Text}\n{World.Managers.Find(thread.ManagerId)?.Name}";
        // The null separator splits at any white space. Without words, All is true, so only the
        // topic decides. Parts of words count too: "bat" finds "Batting".
        return words.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries).All(word => all.Contains(word, StringComparison.OrdinalIgnoreCase));
    }

    /// <summary>
    /// Unlike ShowAll, this leaves pinned threads among the others, wherever the order puts them.
    /// </summary>
    ForumPostsData ShowFirst(Manager manager, Predicate<ForumThread> fits)
    {
        World.HelpPosts.PinUp();
        var threads = World.Forum.For(manager, World.Clock.Unix).FindAll(fits);
        return new() { Posts = Page(threads, 0, manager), HasMorePosts = threads.Count > PostsOfAPage, RecentPostTimestamp = World.Clock.Unix };
    }

    MoreForumListData More(Manager manager, int offset, long asOf, Predicate<ForumThread> fits) =>
        new() { Posts = Page(World.Forum.For(manager, asOf).FindAll(fits), offset, manager) };

    /// <summary>
    /// The offset counts threads that have already passed the filter. With 45 of them, offset 20
    /// gives the 21st to the 40th and more to come, as 45 &gt; 40; offset 40 gives the last five.
    /// An offset past the end gives an empty page.
    /// </summary>
    ForumList Page(List<ForumThread> threads, int offset, Manager manager) => new()
    {
        Posts = [.. threads.Skip(offset).Take(PostsOfAPage).Select(thread => Write(thread, manager))], HasMorePosts = threads.Count > offset + PostsOfAPage,
    };

    ForumPost Write(ForumThread thread, Manager manager) => ForumCards.Create(thread, manager, World);

    ForumUpdatePageData ShowChangeable(Manager manager, int id)
    {
        var thread = World.Forum.Find(manager, id);
        // Forum.Change checks this again on submission, because the time for editing can run out
        // while the manager writes.
        if (!World.Forum.CanChange(manager, thread)) throw new Refusal("This post can't be changed any more.");
        bool canRename = World.Forum.CanRename(manager, thread);
        return new()
        {
            AllowedCategoriesList = new() { Categories = ForumTopics.All }, CanEditCategory = canRename, CanEditTitle = canRename, CanEditContent = true,
        };
    }

    ResponseDataModel Change(Manager manager, int id, ForumPostForm post)
    {
        // Once somebody else has answered, this stores the text but keeps the title and the topic
        // without refusing. Only the stored title, read back afterwards, shows that. An empty
        // title asks for no change, so it brings no message.
        World.Forum.Change(manager, World.Forum.Find(manager, id), post.CategoryId, post.Title, post.Content);
        // another manager may have answered while this one was writing
        bool isFinal = post.Title != "" && PublicTexts.OneLine(post.Title) != World.ForumThreads[id].Title;
        return new() { Message = isFinal ? "The text is changed. Somebody has answered, so the title stays." : "" };
    }

    /// <summary>
    /// The reader is left out of SubscribedUsers even when following the thread, so that list can't
    /// tell whether they do.
    /// </summary>
    ForumViewData Read(Manager manager, int id)
    {
        var thread = World.Forum.Find(manager, id);
        World.Forum.See(manager, thread);
        return new()
        {
            PostData = ForumCards.CreateWhole(thread, manager, World),
            SubscribedUsers =
            [
                .. thread.Followers.Where(follower => follower != manager.Id).Select(follower => World.Managers[follower])
                    .Where(follower => !World.Blocks.Between(manager, follower)).Select(follower => ForumCards.Create(follower, World)),
            ],
            BookmarkId = World.Bookmarks.IdOf(manager, "DiscussionForum", id),
        };
    }

    /// <summary>
    /// Takes posts and answers alike through their common base. The caller's lookup must already
    /// have checked that the manager can read the text. Blocked managers are left out, so the list
    /// can be shorter than LikedBy.
    /// </summary>
    ForumPostLikeUsersData Likers(Manager manager, ForumText text) =>
        new() { Likers = World.Forum.LikersOf(manager, text).ConvertAll(liker => ForumCards.Create(liker, World)) };
}
