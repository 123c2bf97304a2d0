/*
 * Serves live event awards from packages on disk and passes all others to the shared picture
 * source. Get chooses the route, and a live event picture that is still downloading is awaited
 * through the manager's events before Get runs again. Release repeats the same choice from the
 * award, so it needs the award that the picture was requested with.
 */
namespace Twinsight.Awards;

/// <summary>Loads the picture of any award from its package or from the asset server.</summary>
internal sealed class AwardSprites(AwardsManager awards, AwardPackages packages, IAwardPictures shared)
{

    public bool IsStored(AwardMeta award) => packages.IsLiveOpsAwardExists(award.id);

    /// <param name="callback">Called once, with null when there is no picture.</param>
    public void Get(AwardMeta award, Action<AwardMeta, Texture?> callback)
    {
        if (!award.IsLiveOpsAward()) shared.ProvideCupSprite(award.resource_id, sprite => callback(award, sprite), Fail, IsAssetBundleAward(award));
        else if (packages.GetPath(award.id) is { } place) LoadFromPackage(award, place, callback, Fail);
        else if (ApplicationUtils.IsInternetConnection && awards.AwardInLoadOrQueue(award.id)) GetAfterDownload(award, callback);
        else Fail();

        void Fail()
        {
            awards.ReportLoadFailure(award);
            callback(award, null);
        }
    }

    public void Release(AwardMeta award, Texture? sprite)
    {
        // Pictures from packages are not shared, so the caller's copy can be disposed.
        if (award.IsLiveOpsAward()) sprite?.Dispose();
        else shared.ReleaseCupSprite(sprite, IsAssetBundleAward(award));
    }

    /// <summary>
    /// A missing challenge adapter counts as false.
    /// </summary>
    private bool IsAssetBundleAward(AwardMeta award) => award is AwardEvent medal
        ? medal.EventType == AwardEventType.Stickerbooks
        : awards.AdapterChallenges?.UseAssetBundlesForCupsImage() == true;

    private void LoadFromPackage(AwardMeta award, (string File, uint Picture) place, Action<AwardMeta, Texture?> callback, Action fail)
    {
        var app = App.Current;
        app.Workers.Run(() =>
        {
            // Null for a damaged package, which is also deleted here, or for one without this
            // picture; both end in fail.
            byte[]? bytes = packages.ReadPicture(place);
            app.MainThread.Post(() =>
            {
                if (bytes?.ToSprite(isPvr: true, SpriteExtensions.FeaturePixels) is { } sprite) callback(award, sprite);
                else fail();
            });
        });
    }

    /// <summary>Waits for the package of an award, then loads the picture.</summary>
    private void GetAfterDownload(AwardMeta award, Action<AwardMeta, Texture?> callback)
    {
        awards.AwardLoaded += OnLoaded;
        awards.AwardLoadFail += OnFailed;

        void OnLoaded(string id)
        {
            if (id != award.id) return;
            // Unsubscribes first, because Get may subscribe again.
            Leave();
            Get(award, callback);
        }

        void OnFailed(AwardType type, string id)
        {
            // The first reported failure ends the wait, even if the download itself will be
            // retried.
            if (id != award.id || type != award.award_type) return;
            Leave();
            // Skips Fail, which would raise AwardLoadFail again from within its own handler.
            callback(award, null);
        }

        void Leave()
        {
            awards.AwardLoaded -= OnLoaded;
            awards.AwardLoadFail -= OnFailed;
        }
    }
}
