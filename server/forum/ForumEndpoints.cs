namespace Vantrel.Server;

/// <summary>Handles requests for the forum.</summary>
sealed class ForumEndpoints : Endpoints
{
    const int PostsPerPage = 20;

    public ForumEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetForumPosts).To(ShowAll);
        Map(ApiHelper.GetMoreForumPosts)
            .To((manager, offset, asOf, topic, words) => More(manager, offset, asOf, Latest(topic, words)));
        Map(ApiHelper.GetFollowedPosts).To(manager => ShowFirst(manager, FollowedBy(manager)));
        Map(ApiHelper.GetMoreFollowedPosts)
            .To((manager, offset, asOf) => More(manager, offset, asOf, FollowedBy(manager)));
        Map(ApiHelper.GetHelpfulPosts).To(manager => ShowFirst(manager, thread => thread.IsHelp));
        Map(ApiHelper.GetPostsOfManager)
            .To((manager, authorId) => ShowFirst(manager, thread => thread.ManagerId == authorId));

        Map(ApiHelper.GetNewPostOptions)
            .To(manager => new ForumNewPostData { AllowedCategoryList = new() { Categories = ForumTopics.All } });
        Map(ApiHelper.CreatePost)
            .To(
                (manager, post) =>
                    new CreatePostResponse
                    {
                        PostId = World.Forum.Post(manager, post.CategoryId, post.Title, post.Content).Id,
                    }
            );
        Map(ApiHelper.GetPostEditOptions).To(ShowEditable);
        Map(ApiHelper.UpdatePost).To(Change);

        Map(ApiHelper.GetForumPost).To(Read);
        Map(ApiHelper.LikePost)
            .To((manager, id) => RespondAfter(() => World.Forum.Like(manager, World.Forum.Find(manager, id))));
        Map(ApiHelper.GetPostLikers).To((manager, id) => Likers(manager, World.Forum.Find(manager, id)));
        Map(ApiHelper.ReportPost)
            .To(
                (manager, id) =>
                    RespondAfter(() => World.Forum.Report(manager, World.Forum.Find(manager, id)), ReportedMessage)
            );
        Map(ApiHelper.FollowPost)
            .To(
                (manager, id) =>
                    RespondAfter(
                        () => World.Forum.Follow(manager.Id, World.Forum.Find(manager, id)),
                        "You'll be notified of new answers."
                    )
            );
        Map(ApiHelper.UnfollowPost)
            .To(
                (manager, id) =>
                    RespondAfter(
                        () => World.Forum.Unfollow(manager, World.Forum.Find(manager, id)),
                        "You'll no longer be notified about this post."
                    )
            );

        Map(ApiHelper.LoadMoreComments)
            .To((manager, id, known) => ForumCards.CreateOlder(World.Forum.Find(manager, id), manager, known, World));
        Map(ApiHelper.CreateComment)
            .To(
                (manager, text, id, tagged) =>
                    RespondAfter(() => World.Forum.Answer(manager, World.Forum.Find(manager, id), text, tagged))
            );
        Map(ApiHelper.UpdateComment)
            .To(
                (manager, id, text, _, tagged) =>
                    RespondAfter(
                        () => World.Forum.Change(manager, World.Forum.FindAnswer(manager, id), text, tagged),
                        "Your answer has been changed."
                    )
            );
        Map(ApiHelper.LikeComment)
            .To((manager, id) => RespondAfter(() => World.Forum.Like(manager, World.Forum.FindAnswer(manager, id))));
        Map(ApiHelper.GetCommentLikers).To((manager, id) => Likers(manager, World.Forum.FindAnswer(manager, id)));
        Map(ApiHelper.ReportComment)
            .To(
                (manager, id) =>
                    RespondAfter(
                        () => World.Forum.Report(manager, World.Forum.FindAnswer(manager, id)),
                        ReportedMessage
                    )
            );
    }

    const string ReportedMessage = "Thank you. Whoever runs this server has been told.";

    /// <param name="topic">The topic's number, or 0 or less for all topics.</param>
    AllForumPostsData ShowAll(Manager manager, int topic, string words)
    {
        World.HelpPosts.UpdateAll();
        var threads = World.Forum.ThreadsFor(manager, World.Clock.Unix);
        var latest = threads.FindAll(Latest(topic, words));
        var pinned = threads.FindAll(thread => thread.IsPinned && IsMatch(thread, topic, words));
        return new()
        {
            PinnedPosts = new() { Posts = pinned.ConvertAll(thread => CreateCard(thread, manager)) },
            LatestPosts = Page(latest, 0, manager),
            HasMorePosts = latest.Count > PostsPerPage,
            RespondedAt = World.Clock.Unix,
            CategoryList = new() { Categories = ForumTopics.All },
        };
    }

    static Predicate<ForumThread> FollowedBy(Manager manager) => thread => thread.Followers.Contains(manager.Id);

    Predicate<ForumThread> Latest(int topic, string words) =>
        thread => !thread.IsPinned && IsMatch(thread, topic, words);

    /// <summary>
    /// Whether a thread has the given topic, and each of the words occurs in its title, its text or its author's name.
    /// </summary>
    bool IsMatch(ForumThread thread, int topic, string words)
    {
        if (topic > 0 && thread.Topic != topic)
            return false;
        string all = $"{thread.Title}\n{thread.Text}\n{World.Managers.Find(thread.ManagerId)?.Name}";
        return words
            .Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries)
            .All(word => all.Contains(word, StringComparison.OrdinalIgnoreCase));
    }

    ForumPostsData ShowFirst(Manager manager, Predicate<ForumThread> fits)
    {
        World.HelpPosts.UpdateAll();
        var threads = World.Forum.ThreadsFor(manager, World.Clock.Unix).FindAll(fits);
        return new()
        {
            Posts = Page(threads, 0, manager),
            HasMorePosts = threads.Count > PostsPerPage,
            RespondedAt = World.Clock.Unix,
        };
    }

    MoreForumPostsData More(Manager manager, int offset, long asOf, Predicate<ForumThread> fits) =>
        new() { Posts = Page(World.Forum.ThreadsFor(manager, asOf).FindAll(fits), offset, manager) };

    ForumPostList Page(List<ForumThread> threads, int offset, Manager manager) =>
        new()
        {
            Posts = [.. threads.Skip(offset).Take(PostsPerPage).Select(thread => CreateCard(thread, manager))],
            HasMorePosts = threads.Count > offset + PostsPerPage,
        };

    ForumPost CreateCard(ForumThread thread, Manager manager) => ForumCards.Create(thread, manager, World);

    ForumUpdatePageData ShowEditable(Manager manager, int id)
    {
        var thread = World.Forum.Find(manager, id);
        if (!World.Forum.CanChange(manager, thread))
            throw new Refusal("This post can't be changed any more.");
        bool canRename = World.Forum.CanRename(manager, thread);
        return new()
        {
            AllowedCategoryList = new() { Categories = ForumTopics.All },
            CanEditCategory = canRename,
            CanEditTitle = canRename,
            CanEditContent = true,
        };
    }

    ApiResponse Change(Manager manager, int id, ForumPostForm post)
    {
        World.Forum.Change(manager, World.Forum.Find(manager, id), post.CategoryId, post.Title, post.Content);
        // the title can't be changed once somebody has replied, which may have happened while the author was editing
        // the post
        bool isFinal = post.Title != "" && PublicTexts.OneLine(post.Title) != World.ForumThreads[id].Title;
        return new()
        {
            Message = isFinal ? "The text has been changed, but not the title: somebody has already answered." : "",
        };
    }

    ForumPostPage Read(Manager manager, int id)
    {
        var thread = World.Forum.Find(manager, id);
        World.Forum.MarkRead(manager, thread);
        return new()
        {
            PostData = ForumCards.CreateWhole(thread, manager, World),
            Followers =
            [
                .. thread
                    .Followers.Where(follower => follower != manager.Id)
                    .Select(follower => World.Managers[follower])
                    .Where(follower => !World.Blocks.AnyBetween(manager, follower))
                    .Select(follower => ForumCards.Create(follower, World)),
            ],
            BookmarkId = World.Bookmarks.IdOf(manager, "DiscussionForum", id),
        };
    }

    ForumLikersData Likers(Manager manager, ForumText text) =>
        new() { Likers = World.Forum.LikersOf(manager, text).ConvertAll(liker => ForumCards.Create(liker, World)) };
}
