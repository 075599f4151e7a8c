/*
 * Connects the forum's API calls to their handlers in the constructor. Handlers look up a post or
 * an answer through Forum on behalf of the requesting manager, leave changes to Forum, and let
 * ForumCards build the records to return. Lists come in pages: a first page updates the help posts
 * and returns RespondedAt, and calls for later pages bring the first page's time as asOf, together
 * with an offset. Both calls must use the same filter, or posts would be skipped or repeated.
 */
namespace Vantrel.Server;

/// <summary>Handles requests for the forum.</summary>
sealed class ForumEndpoints : Endpoints
{
    const int PostsPerPage = 20;

    public ForumEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetForumPosts).To(OpenForum);
        Map(ApiHelper.GetMoreForumPosts).To(ShowMore);
        Map(ApiHelper.GetFollowedPosts).To(ShowFollowed);
        Map(ApiHelper.GetMoreFollowedPosts).To(ShowMoreFollowed);
        Map(ApiHelper.GetHelpfulPosts).To(ShowHelpful);
        Map(ApiHelper.GetPostsOfManager).To(ShowPostsOfManager);

        Map(ApiHelper.GetNewPostOptions).To(ShowNewPostOptions);
        Map(ApiHelper.CreatePost).To(CreatePost);
        Map(ApiHelper.GetPostEditOptions).To(ShowEditOptions);
        Map(ApiHelper.UpdatePost).To(ChangePost);

        Map(ApiHelper.GetForumPost).To(OpenPost);
        Map(ApiHelper.LikePost).To(LikePost);
        // The lambda finds the text first, because ShowLikers serves posts and answers alike and
        // takes a ForumText instead of an id.
        Map(ApiHelper.GetPostLikers).To((manager, id) => ShowLikers(manager, Forum.Find(manager, id)));
        Map(ApiHelper.ReportPost).To(ReportPost);
        Map(ApiHelper.FollowPost).To(FollowPost);
        Map(ApiHelper.UnfollowPost).To(UnfollowPost);

        Map(ApiHelper.LoadMoreComments).To(ShowOlderAnswers);
        Map(ApiHelper.CreateComment).To(CreateAnswer);
        Map(ApiHelper.UpdateComment).To(ChangeAnswer);
        Map(ApiHelper.LikeComment).To(LikeAnswer);
        Map(ApiHelper.GetCommentLikers).To((manager, id) => ShowLikers(manager, Forum.FindAnswer(manager, id)));
        Map(ApiHelper.ReportComment).To(ReportAnswer);
    }

    Forum Forum => World.Forum;

    /// <summary>Updates the help posts, which are among those on the first page, and shows this page.</summary>
    AllForumPostsData OpenForum(Manager manager, int topic, string words)
    {
        // Must come before the threads are read, so that this page shows the help posts in their
        // updated state. ShowMore doesn't repeat it.
        World.HelpPosts.UpdateAll();
        return CreateForumPage(manager, topic, words);
    }

    /// <param name="topic">The topic's number, or 0 or less for all topics.</param>
    AllForumPostsData CreateForumPage(Manager manager, int topic, string words)
    {
        var threads = Forum.ThreadsFor(manager, World.Clock.Unix).FindAll(thread => IsMatch(thread, topic, words));
        var pinned = threads.FindAll(thread => thread.IsPinned);
        // Only unpinned threads are paged. Pinned ones are all sent with the first page, and
        // ShowMore leaves them out, so its offset counts unpinned threads alone.
        var latest = threads.FindAll(thread => !thread.IsPinned);
        return new()
        {
            PinnedPosts = new() { Posts = pinned.ConvertAll(thread => CreateCard(thread, manager)) },
            LatestPosts = CreatePage(latest, 0, manager),
            HasMorePosts = latest.Count > PostsPerPage,
            RespondedAt = World.Clock.Unix,
            CategoryList = new() { Categories = ForumTopics.All },
        };
    }

    /// <param name="asOf">When the first page was loaded, in real Unix time.</param>
    MoreForumPostsData ShowMore(Manager manager, int offset, long asOf, int topic, string words) =>
        CreateNextPage(manager, offset, asOf, thread => !thread.IsPinned && IsMatch(thread, topic, words));

    /// <summary>
    /// Whether a thread has the given topic, and each of the words occurs in its title, its text or its author's name.
    /// </summary>
    bool IsMatch(ForumThread thread, int topic, string words)
    {
        if (topic > 0 && thread.Topic != topic)
            return false;
        // The line breaks keep a word from matching across two fields: title "Cup" and text
        // "board" don't match "cupboard". If the author isn't found, the name is left empty.
        string searchedText = $"{thread.Title}\n{thread.Text}\n{World.Managers.Find(thread.ManagerId)?.Name}";
        // A null separator splits at white space. Words may occur in any order and in different
        // fields, and parts of words count: "side" finds "Offside". An empty search gives no
        // words, for which All is true, so nothing is filtered out.
        return words
            .Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries)
            .All(word => searchedText.Contains(word, StringComparison.OrdinalIgnoreCase));
    }

    ForumPostsData ShowFollowed(Manager manager) =>
        OpenFirstPage(manager, thread => thread.Followers.Contains(manager.Id));

    /// <summary>
    /// Needs the same filter as ShowFollowed, because offset counts the threads in that filtered
    /// list.
    /// </summary>
    MoreForumPostsData ShowMoreFollowed(Manager manager, int offset, long asOf) =>
        CreateNextPage(manager, offset, asOf, thread => thread.Followers.Contains(manager.Id));

    ForumPostsData ShowHelpful(Manager manager) => OpenFirstPage(manager, thread => thread.IsHelp);

    ForumPostsData ShowPostsOfManager(Manager manager, int authorId) =>
        OpenFirstPage(manager, thread => thread.ManagerId == authorId);

    /// <summary>Updates the help posts, which may be listed too, and shows the first page of a list.</summary>
    ForumPostsData OpenFirstPage(Manager manager, Predicate<ForumThread> isListed)
    {
        World.HelpPosts.UpdateAll();
        var threads = Forum.ThreadsFor(manager, World.Clock.Unix).FindAll(isListed);
        return new()
        {
            Posts = CreatePage(threads, 0, manager),
            HasMorePosts = threads.Count > PostsPerPage,
            RespondedAt = World.Clock.Unix,
        };
    }

    MoreForumPostsData CreateNextPage(Manager manager, int offset, long asOf, Predicate<ForumThread> isListed)
    {
        // Asks for the threads as of the first page's time, not the current one, because offset
        // refers to that list. If 3 newer posts came in ahead of it, offset 20 would repeat the
        // last 3 posts already shown.
        var threads = Forum.ThreadsFor(manager, asOf).FindAll(isListed);
        return new() { Posts = CreatePage(threads, offset, manager) };
    }

    /// <summary>
    /// With 45 threads, offset 0 gives the first 20, and 45 &gt; 20 means more; offset 40 gives the
    /// last 5, and 45 &gt; 60 is false. With exactly 40, offset 20 already reports the end.
    /// </summary>
    ForumPostList CreatePage(List<ForumThread> threads, int offset, Manager manager) =>
        new()
        {
            Posts = [.. threads.Skip(offset).Take(PostsPerPage).Select(thread => CreateCard(thread, manager))],
            HasMorePosts = threads.Count > offset + PostsPerPage,
        };

    ForumPost CreateCard(ForumThread thread, Manager manager) => ForumCards.Create(thread, manager, World);

    ForumNewPostData ShowNewPostOptions(Manager manager) =>
        new() { AllowedCategoryList = new() { Categories = ForumTopics.All } };

    CreatePostResponse CreatePost(Manager manager, ForumPostForm post)
    {
        var thread = Forum.Post(manager, post.CategoryId, post.Title, post.Content);
        return new() { PostId = thread.Id };
    }

    ForumUpdatePageData ShowEditOptions(Manager manager, int id)
    {
        var thread = Forum.Find(manager, id);
        // The refusal ends the request before any options are built, which is why CanEditContent
        // below can simply be true.
        if (!Forum.CanChange(manager, thread))
            throw new Refusal("This post can't be changed any more.");
        bool canRename = Forum.CanRename(manager, thread);
        return new()
        {
            AllowedCategoryList = new() { Categories = ForumTopics.All },
            CanEditCategory = canRename,
            CanEditTitle = canRename,
            CanEditContent = true,
        };
    }

    ApiResponse ChangePost(Manager manager, int id, ForumPostForm post)
    {
        var thread = Forum.Find(manager, id);
        // Has to come first: the comparisons below read from the thread what was really stored.
        // The title is compared in its single-line form, and an empty one isn't reported.
        Forum.Change(manager, thread, post.CategoryId, post.Title, post.Content);
        // title and topic can't be changed once somebody has replied, which may have happened while the author was editing
        // the post
        bool isTitleUnchanged = post.Title != "" && PublicTexts.ToSingleLine(post.Title) != thread.Title;
        // True when the topic that was sent still isn't the thread's after the change: if 3 was
        // sent and 2 is stored, the author gets the message.
        bool isTopicUnchanged = post.CategoryId != thread.Topic;
        return new()
        {
            Message =
                isTitleUnchanged || isTopicUnchanged
                    ? "Only the text can be changed now: somebody has already answered."
                    : "",
        };
    }

    ForumPostPage OpenPost(Manager manager, int id)
    {
        var thread = Forum.Find(manager, id);
        Forum.MarkRead(manager, thread);
        return CreatePostPage(manager, thread);
    }

    ForumPostPage CreatePostPage(Manager manager, ForumThread thread)
    {
        // Leaves out the reader and followers with a block between them and the reader. The query
        // runs only when the list is filled below.
        var otherFollowers = thread
            .Followers.Select(followerId => World.Managers[followerId])
            .Where(follower => follower != manager && !World.Blocks.AnyBetween(manager, follower));
        return new()
        {
            PostData = ForumCards.CreateWhole(thread, manager, World),
            Followers = [.. otherFollowers.Select(follower => ForumCards.Create(follower, World))],
            BookmarkId = World.Bookmarks.IdOf(manager, "DiscussionForum", thread.Id),
        };
    }

    ApiResponse LikePost(Manager manager, int id) => RespondAfter(() => Forum.Like(manager, Forum.Find(manager, id)));

    /// <summary>
    /// LikersOf is also what ForumCards counts for LikesCount, with the same reader, so the list
    /// and the number on the card agree.
    /// </summary>
    ForumLikersData ShowLikers(Manager manager, ForumText text) =>
        new() { Likers = Forum.LikersOf(manager, text).ConvertAll(liker => ForumCards.Create(liker, World)) };

    ApiResponse ReportPost(Manager manager, int id)
    {
        Forum.Report(manager, Forum.Find(manager, id));
        return new() { Message = PublicTexts.ReportedMessage };
    }

    ApiResponse FollowPost(Manager manager, int id)
    {
        Forum.Follow(manager.Id, Forum.Find(manager, id));
        return new() { Message = "You'll be notified of new answers." };
    }

    ApiResponse UnfollowPost(Manager manager, int id)
    {
        Forum.Unfollow(manager, Forum.Find(manager, id));
        return new() { Message = "You no longer follow this post." };
    }

    /// <summary>
    /// knownCount must cover only unpinned answers, since CreateOlder removes the pinned ones
    /// before it skips; counting those too would leave a gap in the reader's list.
    /// </summary>
    OlderCommentsData ShowOlderAnswers(Manager manager, int id, int knownCount) =>
        ForumCards.CreateOlder(Forum.Find(manager, id), manager, knownCount, World);

    ApiResponse CreateAnswer(Manager manager, string text, int postId, List<int> tagged) =>
        RespondAfter(() => Forum.Answer(manager, Forum.Find(manager, postId), text, tagged));

    ApiResponse ChangeAnswer(Manager manager, int id, string text, int postId, List<int> tagged)
    {
        // The arguments choose the overload: text and tagged managers for an answer, but topic,
        // title and text for a post in ChangePost.
        Forum.Change(manager, Forum.FindAnswer(manager, id), text, tagged);
        return new() { Message = "Your answer has been changed." };
    }

    ApiResponse LikeAnswer(Manager manager, int id) =>
        RespondAfter(() => Forum.Like(manager, Forum.FindAnswer(manager, id)));

    ApiResponse ReportAnswer(Manager manager, int id)
    {
        Forum.Report(manager, Forum.FindAnswer(manager, id));
        return new() { Message = PublicTexts.ReportedMessage };
    }
}
