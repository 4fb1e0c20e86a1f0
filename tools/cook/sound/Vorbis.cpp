/*
 * Encodes interleaved float samples into an Ogg Vorbis file held in memory. The constructor writes
 * the headers, Add passes samples through the encoder and collects the finished pages, and Finish
 * ends the stream. Finish moves the file out, so it has to be the last call.
 */
#include "tools/cook/sound/Vorbis.h"

#include "tools/cook/sound/SoundRecipe.h"
#include "tools/cook/sound/Synthesizer.h"

#include <algorithm>
#include <vorbis/vorbisenc.h>

namespace Com::Velquor::Cook {

namespace {

// The encoder's objects, which refer to one another, and the file that they write.
class VorbisPacker {
public:
    VorbisPacker(int channels, float quality) {
        vorbis_info_init(&info);
        vorbis_comment_init(&comment);
        if (vorbis_encode_init_vbr(&info, channels, SampleRate, quality) != 0) {
            // The destructor does not run when a constructor throws, so what exists so far is
            // released here.
            vorbis_info_clear(&info);
            throw SoundError("the sound cannot be packed");
        }
        vorbis_analysis_init(&analysis, &info);
        vorbis_block_init(&analysis, &block);
        ogg_stream_init(&stream, 1);

        ogg_packet headers[3];
        vorbis_analysis_headerout(&analysis, &comment, &headers[0], &headers[1], &headers[2]);
        for (ogg_packet& header : headers) ogg_stream_packetin(&stream, &header);
        // Flushing closes the page, as the sound has to begin on a new one after the headers.
        Write(ogg_stream_flush);
    }
    VorbisPacker(const VorbisPacker&) = delete;
    ~VorbisPacker() {
        // In reverse order of creation, since the later objects refer to the earlier ones.
        ogg_stream_clear(&stream);
        vorbis_block_clear(&block);
        vorbis_dsp_clear(&analysis);
        vorbis_comment_clear(&comment);
        vorbis_info_clear(&info);
    }

    // Adds samples to the file. A call with 0 frames ends it.
    void Add(const float* samples, int frames) {
        float** buffer = vorbis_analysis_buffer(&analysis, frames);
        for (int channel = 0; channel < info.channels; ++channel)
            for (int i = 0; i < frames; ++i) buffer[channel][i] = samples[i * info.channels + channel];
        vorbis_analysis_wrote(&analysis, frames);

        // The encoder holds samples back until they fill a block, so one call may yield no packets
        // or several.
        for (ogg_packet packet; vorbis_analysis_blockout(&analysis, &block) == 1;) {
            vorbis_analysis(&block, nullptr);
            vorbis_bitrate_addblock(&block);
            while (vorbis_bitrate_flushpacket(&analysis, &packet) == 1) ogg_stream_packetin(&stream, &packet);
            // Takes only pages that are full. The rest waits for later packets or for the flush in
            // Finish.
            Write(ogg_stream_pageout);
        }
    }

    std::string Finish() {
        // Writing 0 frames tells the encoder that the stream ends, which releases its last blocks.
        Add(nullptr, 0);
        Write(ogg_stream_flush);
        return std::move(file);
    }

private:
    void Write(int (*next)(ogg_stream_state*, ogg_page*)) {
        for (ogg_page page; next(&stream, &page) != 0;)
            file.append(reinterpret_cast<char*>(page.header), std::size_t(page.header_len))
                .append(reinterpret_cast<char*>(page.body), std::size_t(page.body_len));
    }

    vorbis_info info;
    vorbis_comment comment;
    vorbis_dsp_state analysis;
    vorbis_block block;
    ogg_stream_state stream;
    std::string file;
};

}

std::string PackVorbis(const std::vector<float>& samples, int channels, float quality) {
    constexpr int FramesAtOnce = 4096;
    VorbisPacker packer(channels, quality);
    const int frames = int(samples.size()) / channels;
    for (int done = 0; done < frames; done += FramesAtOnce)
        packer.Add(&samples[std::size_t(done) * channels], std::min(FramesAtOnce, frames - done));
    return packer.Finish();
}

}
