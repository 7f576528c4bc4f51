// The service that chooses among the ads of many networks and shows them.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "base/Handle.h"
#include "base/Math.h"
#include "platform/services/ServiceSettings.h"

namespace Engine {

class SceneObject;

// Kinds can be added up to a set.
enum AdKind {
    InterstitialAd = 3,  // over the whole screen
    BannerAd = 4,        // a strip along an edge
    BottomBannerAd = 8,  // the same at the bottom; only to show and to hide one
    RewardedAd = 128,    // over the whole screen; who sees it to the end earns something
    RectangleAd = 512    // 300 by 250 units
};

enum class AdStep { Shown, Closed, ShowFailed };

struct AdNews {
    AdKind Kind;
    AdStep Step;
    bool IsFinished = false;  // closed after the end
};

class IAdsService {
public:
    virtual ~IAdsService() = default;

    virtual std::vector<std::string> Networks() const = 0;  // in the order of the alphabet

    // What is set before the initialisation holds from then on. The service reports its end with the errors of single
    // networks, and everything later through the listener, both from any thread.
    virtual void SetLogLevel(int level) = 0;  // 0 none, 2 everything
    virtual void SetTestMode(bool isOn) = 0;
    virtual void DisableNetwork(const std::string& network) = 0;
    virtual void Initialize(const std::string& appKey, int kinds,
                            std::function<void(std::vector<std::string> errors)> onFinished) = 0;
    virtual void Listen(std::function<void(const AdNews&)> listener) = 0;

    virtual bool CanShow(AdKind kind, const std::string& placement) const = 0;
    virtual bool Show(AdKind kind, const std::string& placement) = 0;                 // true: it will be shown, or fail
    virtual bool ShowRectangle(int left, int top, const std::string& placement) = 0;  // in pixels
    virtual void Hide(AdKind kind) = 0;

    // By which networks choose.
    virtual void SetExtraData(const std::string& key, const std::string& value) = 0;
    virtual void SetCustomFilter(const std::string& key, const std::string& value) = 0;
    virtual void SetCustomFilter(const std::string& key, int value) = 0;
};

// Nobody is shown an invented ad. Who wants a reward gets a tip for the game and at least five seconds to read it;
// there are no other ads unless the settings ask for them, to see how they would look.
class TipsForAds final : public IAdsService, public std::enable_shared_from_this<TipsForAds> {
public:
    // Fails: ads that are available can't be shown after all.
    struct Settings : ServiceBehaviour {
        bool HasRewarded = true;
        bool HasInterstitials = false;
        bool HasBanners = false;
        bool HasRectangles = false;
    };

    static TipsForAds& Instance();
    TipsForAds();  // as the settings file says
    explicit TipsForAds(Settings settings);
    ~TipsForAds() override;

    std::vector<std::string> Networks() const override;

    void SetLogLevel(int level) override { _logLevel = level; }
    void SetTestMode(bool) override {}
    void DisableNetwork(const std::string& network) override { _toDisable.insert(network); }
    void Initialize(const std::string& appKey, int kinds,
                    std::function<void(std::vector<std::string> errors)> onFinished) override;
    void Listen(std::function<void(const AdNews&)> listener) override { _listener = std::move(listener); }

    bool CanShow(AdKind kind, const std::string& placement) const override;
    bool Show(AdKind kind, const std::string& placement) override;
    bool ShowRectangle(int left, int top, const std::string& placement) override;
    void Hide(AdKind kind) override;

    void SetExtraData(const std::string&, const std::string&) override {}
    void SetCustomFilter(const std::string&, const std::string&) override {}
    void SetCustomFilter(const std::string&, int) override {}

private:
    bool Has(AdKind kind) const;
    Task<> ReportInitialized(int kinds, std::function<void(std::vector<std::string> errors)> onFinished);
    Task<> ShowCard(AdKind kind);
    void ShowSpace(AdKind kind, Rect place, const std::string& placement);
    Task<> OpenSpace(AdKind kind, Handle<SceneObject> space);
    void Tell(AdNews news) const;

    const Settings _settings;
    std::function<void(const AdNews&)> _listener;
    std::set<std::string> _toDisable;
    std::set<std::string> _disabled;
    int _kinds = 0;  // none before the initialisation
    int _logLevel = 0;
    bool _isScreenTaken = false;
    std::map<AdKind, Handle<SceneObject>> _spaces;  // banners and rectangles on the screen
};
BOOST_DESCRIBE_STRUCT(TipsForAds::Settings, (ServiceBehaviour),
                      (HasRewarded, HasInterstitials, HasBanners, HasRectangles))

}  // namespace Engine
